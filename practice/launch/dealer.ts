import { type Answers, done, refused } from '../server';
import { dealers, type Person, people } from '../world';
import { placeOf } from '../zuv/regions';
import { dealerMenu } from './menus';
import { newestVersion } from './version';

const dealerTree = () => {
  const namesOf = (level: 'province' | 'city', from: typeof dealers) => [...new Set(from.map((one) => one[level]))];
  return namesOf('province', dealers).map((province) => ({
    text: province,
    children: namesOf(
      'city',
      dealers.filter((dealer) => dealer.province === province),
    ).map((city) => ({
      text: city,
      children: dealers
        .filter((dealer) => dealer.city === city)
        .map(({ id, code, name }) => ({ id, value: `ZDMS${id}`, dealer: code, text: name })),
    })),
  }));
};

function dealerPlace({ dealer }: Person) {
  const [province, city, county] = dealer ? placeOf(dealer) : [];
  return {
    vprovince: province?.value,
    vcity: city?.value,
    vcountry: county?.value,
    vprovincename: province?.text,
    vcityname: city?.text,
  };
}

/** Each dealer-side user has an account of his own at the field-sales service; DEALER03 has a second one for spare parts. */
const menuOf = ({ login }: Person) =>
  dealerMenu.map((group) => ({
    ...group,
    menusub: group.menusub?.map((item) => ({
      ...item,
      tdsloginname: item.tdsloginname?.replace(login === 'DEALER03' ? 'DEALER01' : /DEALER01S?/, login) ?? null,
    })),
  }));

const departments = { dealer: '销售一部', maker: '营销公司', outlet: '二级网点', centre: '备品中心' };

/** The signed-in user as every launcher stores it. */
export const userRecord = (person: Person) => ({
  userid: person.id,
  usercode: person.login,
  username: person.name,
  companyid: person.dealer?.id ?? '1',
  companycode: person.dealer?.code ?? 'ZU',
  companyname: person.dealer?.name ?? 'zu商用车',
  deptname: departments[person.kind],
  usermobile: person.phone,
  loginid: `L${person.id}`,
  logincode: person.login,
  loginusername: person.login,
  platform: person.kind === 'maker' ? 'ZOR' : 'ZUV',
  appicoid: person.photo ?? '',
  vpersonstatus: person.isNew ? null : '01',
  orderflag: person.isNew ? '0' : '1',
  mdbflag: person.isNew ? '0' : '1',
  nbid: '11',
  ...dealerPlace(person),
  vpost: [{ vPostCode: person.post }],
  vCompanyDealer: person.dealer?.code ?? '',
  vCompanyService: 'S3701',
  bussinesscode: person.kind === 'outlet' ? person.login : '',
  companyaddress: '济南市历城区工业北路 68 号',
  companytel: '0531-88001234',
});

const banners = [
  {
    ID: 9001,
    VTYPE: '1',
    VPICTUREDESC: '春季服务月',
    VINTERNALADDRESS: '',
    VEXTERNALADDRESS: '/practice/outside/maker',
  },
  {
    ID: 9002,
    VTYPE: '1',
    VPICTUREDESC: '岚川 480',
    VINTERNALADDRESS: '',
    VEXTERNALADDRESS: '/practice/outside/maker',
  },
  {
    ID: 9003,
    VTYPE: '0',
    VPICTUREDESC: '以旧换新',
    VINTERNALADDRESS: 'usedcar/views/customer/customer_list.html',
    VEXTERNALADDRESS: '',
  },
];

export default {
  zuv: {
    '/SysCommon/GetDealerList': () => done({ dealerList: dealerTree() }),
    '/SysCommon/UserLogin': ({ vLogin, vPwd, vDealer }) => {
      const person = people.find(({ login, kind }) => login === vLogin && kind === 'dealer');
      if (!person || person.password !== vPwd) return refused('用户名或密码错误！');
      if (person.dealer?.code !== vDealer) return refused('该用户不属于所选经销商！');
      return done({ userinfo: userRecord(person), menulist: menuOf(person) });
    },
    '/SysCommon/SaveUILog': () => done(),
  },
  zor: {
    '/SysCommon/GetAppVersionInfo': (_, { userid }) => done(newestVersion(userid)),
    '/SysCommon/RegPushDeviceToken': () => done(),
    '/SysCommon/GetSpanerImage': () => done(null, banners),
  },
} satisfies Answers;
