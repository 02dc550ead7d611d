import { userRecord } from '../launch/dealer';
import { type Answers, done, refused } from '../server';
import { dealers, type Person, people } from '../world';

/** A dealer may have a second login for its service station. */
const personOf = (login: string) => people.find((person) => person.login === login.replace(/S$/, ''));

/** Where somebody belongs: the maker's staff to an office, everybody else to a dealer. */
export function organisationOf({ login, kind, dealer = dealers[0]! }: Person) {
  const office = {
    ORGTYPE: 'A10',
    PARENTID: '10',
    BUSSINESSID: '1011',
    BUSSINESSCODE: 'A1011',
    BUSSINESSNAME: '山东商代处',
    BRANCHID: '',
    BRANCHCODE: '',
    BRANCHNAME: '',
    ORGNAMES: '山东商代处,河北商代处',
    VBLOCID: '',
    VBLOCCODE: '',
  };
  const headOffice = {
    PARENTID: '0',
    BUSSINESSID: '10',
    BUSSINESSCODE: 'A10',
    BUSSINESSNAME: '销售总部',
    ORGNAMES: '',
  };
  if (kind === 'maker') return login === 'MAKER02' ? { ...office, ...headOffice } : office;
  return {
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
}

export default {
  zor: {
    '/SysCommon/GetZorUserInfo': ({ username }) => {
      const person = personOf(username);
      if (!person) return refused('没有此用户');
      const dealerUser = {
        userid: `9${person.id}`,
        companyid: person.dealer?.id,
        loginusername: username,
        usercode: username,
        username: person.name,
      };
      // Only dealers have a second account here.
      const userinfo = person.kind === 'dealer' ? dealerUser : userRecord(person);
      return done({ userinfo, bussinessinfo: [organisationOf(person)] }, []);
    },
    '/SysCommon/GetMenuTipByTransCode': () =>
      done(null, [
        { vTransCode: 'COMAPP-CJ-101', nNum: 4 },
        { vTransCode: 'COMAPP-CJ-106', nNum: 1 },
        { vTransCode: 'COMAPP-CJ-211', nNum: 5 },
        { vTransCode: 'COMAPP-CJ-213', nNum: 2 },
      ]),
    '/SysCommon/SaveUILog': () => done(),
  },
} satisfies Answers;
