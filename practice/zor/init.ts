import { type Answers, done, refused } from '../server';
import { dealers, people } from '../world';

/** A dealer may have a second login for its service station. */
const personOf = (login: string) => people.find((person) => person.login === login.replace(/S$/, ''));

export default {
  zor: {
    '/SysCommon/GetZorUserInfo': ({ username }) => {
      const person = personOf(username);
      if (!person) return refused('没有此用户');
      const dealer = person.dealer ?? dealers[0]!;
      const userinfo = {
        userid: `9${person.id}`,
        companyid: dealer.id,
        loginusername: username,
        usercode: username,
        username: person.name,
      };
      const organisation = {
        ORGTYPE: 'B10',
        PARENTID: '10',
        BUSSINESSID: dealer.id,
        BUSSINESSCODE: dealer.code,
        BUSSINESSNAME: dealer.name,
        BRANCHID: `${dealer.id}1`,
        BRANCHCODE: `${dealer.code}01`,
        BRANCHNAME: `${dealer.name}一部`,
        ORGNAMES: '',
        VBLOCID: '',
        VBLOCCODE: '',
      };
      return done({ userinfo, bussinessinfo: [organisation] }, []);
    },
    '/SysCommon/GetMenuTipByTransCode': () =>
      done(null, [
        { vTransCode: 'COMAPP-CJ-101', nNum: 4 },
        { vTransCode: 'COMAPP-CJ-106', nNum: 1 },
      ]),
    '/SysCommon/SaveUILog': () => done(),
  },
} satisfies Answers;
