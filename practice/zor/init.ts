import { userRecord } from '../launch/dealer';
import { firms } from '../launch/maker';
import { type Answers, done, refused } from '../server';
import { dealerGroups, people } from '../world';
import { unreadActivityNews, unreadBusiness } from './messages';
import { plansToReview } from './plans';
import { officeBehind, organisationOf } from './story';

export default {
  zor: {
    '/SysCommon/GetZorUserInfo': ({ username }) => {
      // A dealer may have a second login for its service station, ending in "S". It belongs to another user id.
      const isStation = username.endsWith('S');
      const person = people.find(({ login }) => login === username.replace(/S$/, ''));
      if (!person) return refused('没有此用户');
      const dealerUser = {
        userid: `${isStation ? 8 : 9}${person.id}`,
        companyid: person.dealer?.id,
        loginusername: username,
        usercode: username,
        username: person.name,
      };
      // Dealers have another user id in field sales; the maker's staff keep theirs.
      const userinfo = person.kind === 'dealer' ? dealerUser : userRecord(person);
      // The chairman (post "59") belongs to a dealer of each group.
      const dealers = person.post === '59' ? [person.dealer, dealerGroups[1].dealers[0]] : [person.dealer];
      const bussinessinfo = dealers.map((dealer) => organisationOf({ ...person, dealer }));
      return done({ userinfo, bussinessinfo }, person.kind === 'maker' ? firms : []);
    },
    '/SysCommon/GetMenuTipByTransCode': ({ V_OPERATORID: user }) =>
      done(null, [
        { vTransCode: 'COMAPP-CJ-101', nNum: unreadBusiness(user) },
        { vTransCode: 'COMAPP-CJ-106', nNum: unreadActivityNews(user) },
        { vTransCode: 'COMAPP-CJ-213', nNum: plansToReview(officeBehind(user)) },
      ]),
    '/SysCommon/SaveUILog': () => done(),
  },
} satisfies Answers;
