import { keepPicture } from '../pictures';
import { type Answers, done, refused } from '../server';
import { type Dealer, dayAgo, dealers, dice, models, type Person, people, pick } from '../world';
import { provinces } from '../zuv/regions';
import { dictionaryName } from './dictionaries';
import { metres, mobileNumber, now, officeOf, operatorOf, type Point, surnames } from './story';

/** The large customers, what is known of them, and the visits that were made to them. */

interface Member {
  id: string;
  name: string;
  dept: string;
  position: string;
  phone: string;
  role: string;
}
interface Account {
  id: string;
  name: string;
  /** A code of the dictionary "SPCUSLEVEL". */
  level: string;
  /** The code of the customer's industry. For simplicity, its goods have the same code. */
  kind: string;
  province: string;
  city: string;
  street: string;
  /** The city to which its vehicles drive from its own. */
  to: string;
  /** How many vehicles it has, and how many it has bought from the maker. */
  vehicles: number;
  bought: number;
  /** Missing where no dealer sells: such a customer is seen only by the maker. */
  dealer?: Dealer;
  members: Member[];
}
const roll = dice(11);
const below = (limit: number) => Math.floor(roll() * limit);
const cities = provinces.flatMap((province) =>
  province.children.filter(({ text }) => text.endsWith('市')).map((city) => ({ province, city })),
);
const cityName = (code: string) => cities.find(({ city }) => city.value === code)?.city.text ?? '';
const words = '远通 恒达 中远 顺程 鼎盛 金桥 华运 海陆 捷安 新丝路 北斗 长风 万里 齐鲁 江海 宏图'.split(' ');
const trades = ['', '快运', '集装箱运输', '煤炭物流', '建材运输', '冷链物流', '危化品运输'];
const posts = [
  ['总经办', '总经理', '决策者'],
  ['采购部', '采购总监', '决策影响者'],
  ['车队管理部', '车队长', '使用者'],
  ['财务部', '财务经理', '审批者'],
] as const;
/** The cities in the dealers' provinces: at least half of the customers are there. */
const nearby = cities.filter(({ province }) => dealers.some((dealer) => dealer.province === province.text));

const accounts: Account[] = Array.from({ length: 96 }, (_, at) => {
  const place = pick(at % 2 ? cities : nearby, roll());
  const kind = `0${1 + below(6)}`;
  const id = String(81001 + at);
  const vehicles = 40 + below(900);
  return {
    id,
    name: `${place.city.text.replace(/市$/, '')}${pick(words, roll())}${trades[Number(kind)]}有限公司`,
    kind,
    level: at % 4 === 0 ? '05' : `0${1 + below(5)}`,
    province: place.province.value,
    city: place.city.value,
    street: `${pick(['物流园', '迎宾路', '工业大道', '港城路', '站前街'], roll())}${10 + below(280)}号`,
    to: pick(cities, roll()).city.value,
    vehicles,
    bought: Math.floor(vehicles * roll()),
    dealer: dealers.find(({ province }) => province === place.province.text),
    members: posts.map(([dept, position, role], member) => ({
      id: `${id}${member}`,
      name: pick(surnames, roll()) + pick(['国强', '海燕', '志明', '晓东'], roll()),
      dept,
      position,
      role,
      phone: mobileNumber(roll()),
    })),
  };
});
const accountWith = (id: unknown) => accounts.find((account) => account.id === String(id));
const industry = ({ kind }: Account) => dictionaryName('SPINDUSTRY', kind);
const goods = ({ kind }: Account) => dictionaryName('VTRANSPORTGOODS', kind);

const listed = (account: Account) => ({
  VKAID: account.id,
  VKANAME: account.name,
  VCITYNAME: cityName(account.city),
  VADDRESS: cityName(account.city) + account.street,
  VLEVELNAME: dictionaryName('SPCUSLEVEL', account.level),
  VINDUSTRYNAME: industry(account),
  VTRANSPORTGOODSNAME: goods(account),
  VTRANSPORTLINE: `${cityName(account.city)}-${cityName(account.to)}`,
  NCARCOUNT: account.vehicles,
  NSALECOUNT: account.bought,
});
/** An empty search field fits everything. */
const fits = (wish: unknown, has?: string) => !wish || String(wish) === has;
const asked = ({ vKALevel, vProvinceID, vCityID, vKAName }: Record<string, string>) =>
  accounts.filter(
    ({ level, province, city, name }) =>
      fits(vKALevel, level) && fits(vProvinceID, province) && fits(vCityID, city) && name.includes(vKAName ?? ''),
  );

/** What is photographed on a visit. */
const items = [
  {
    vType: 'KAV01',
    vName: '客户门头',
    nMaxCount: 2,
    vRemark: '拍摄客户公司门头或园区大门，招牌文字须清晰可见。',
  },
  { vType: 'KAV02', vName: '面谈合影', nMaxCount: 3, vRemark: '与拜访对象的合影，至少包含一名客户方人员。' },
];

interface Photo {
  IMGID: string;
  IMGTYPE: string;
  DTSTAMP: string;
  VOUTFLAG: string;
  VDESC: string;
}
interface Visit {
  id: string;
  account: Account;
  dealer: Dealer;
  /** A code of the dictionary "KEYACCOUNTSTATUS". */
  state: string;
  day: string;
  with: Pick<Member, 'name' | 'position'>;
  /** Who has begun the visit, with the name and the number that the form says. */
  by: Pick<Person, 'id' | 'name' | 'phone'>;
  aim: string;
  result: string;
  opinion: string;
  photos: Photo[];
}
const photo = (IMGTYPE: string, IMGID: string, at = now()): Photo => ({
  IMGID,
  IMGTYPE,
  DTSTAMP: `${at}.000`,
  VOUTFLAG: '0',
  VDESC: '',
});
const aims = ['了解年度购车计划', '回访新车使用情况', '介绍岚川 560 牵引车', '洽谈车队保养协议'];
const results = [
  '客户计划下半年更换 30 台牵引车，关注油耗和金融方案，已约定下周试驾。',
  '车辆整体满意，反映两台车空调异响，已联系服务站上门处理。',
  '对新车型动力认可，希望提供同行业用户的油耗数据。',
];
let lastVisit = 63000;
const own = accounts.filter(({ dealer }) => dealer === dealers[0]);
const visits: Visit[] = Array.from({ length: 24 }, (_, at) => {
  const account = pick(own, roll());
  const state = ['10', '40', '00', '15', '10', '20'][at % 6]!;
  const day = dayAgo(at * 2);
  return {
    id: String(++lastVisit),
    account,
    dealer: dealers[0]!,
    state,
    day,
    with: pick(account.members, roll()),
    by: pick(people.slice(0, 3), roll()),
    aim: pick(aims, roll()),
    result: pick(results, roll()),
    opinion: state === '15' ? '请补充客户购车计划的具体时间和数量。' : '',
    photos:
      state === '00'
        ? []
        : items.map(({ vType }, item) => photo(vType, `${lastVisit}${item}`, `${day} 10:2${item}:00`)),
  };
});
export const visitIn = (state: string) => visits.find((visit) => visit.state === state)!;
export const accountWithVisits = () => visits[0]!.account;
const visitWith = (id: unknown) => visits.find((visit) => visit.id === String(id));
const listedVisit = ({ id, account, dealer, state, day, by, aim }: Visit) => ({
  ID: id,
  VKANAME: account.name,
  // Visits that are three weeks old or older come without their state.
  VFINISHSTATE: day > dayAgo(21) ? state : '',
  VFINISHSTATENAME: dictionaryName('KEYACCOUNTSTATUS', state),
  VVISITERNAME: by.name,
  VDEALERNAME: dealer.name,
  VVISITAIM: aim,
  DVISIT: day,
});
const visitsAsked = ({ vKAName, vBeginDate, vEndDate, vFinishState }: Record<string, string>) =>
  visits
    .filter(
      ({ account, state, day }) =>
        account.name.includes(vKAName!) && fits(vFinishState, state) && day >= vBeginDate! && day <= vEndDate!,
    )
    .toSorted((one, other) => other.day.localeCompare(one.day));

/** Opening the form begins a visit, or opens the one that the user has begun with this customer and not submitted. */
function begin(account: Account, dealerId: string, userid: unknown): Visit {
  const person = operatorOf(userid) ?? people[0]!;
  const open = visits.find((visit) => visit.account === account && visit.state === '00' && visit.by.id === person.id);
  if (open) return open;
  const dealer = dealers.find(({ id }) => id === dealerId) ?? account.dealer ?? dealers[0]!;
  const visit: Visit = {
    id: String(++lastVisit),
    account,
    dealer,
    state: '00',
    day: dayAgo(0),
    with: { name: '', position: '' },
    by: person,
    aim: '',
    result: '',
    opinion: '',
    photos: [],
  };
  visits.push(visit);
  return visit;
}

const years = [5, 4, 3, 2, 1].map((before) => String(new Date().getFullYear() - before));
function compare(key: string, one: Account, other: Account): number {
  const [a, b] = [one, other].map((account) => listed(account)[key as keyof ReturnType<typeof listed>]);
  return typeof a === 'number' ? a - Number(b) : String(a).localeCompare(String(b), 'zh-CN');
}

export default {
  zor: {
    '/KeyAccountVisit/GetProvinceCityForKA': () =>
      done({
        cityList: provinces.map(({ value, text, children }) => ({
          value,
          text,
          children: children.map((city) => ({ value: city.value, text: city.text })),
        })),
      }),
    '/KeyAccountVisit/GetKAList': ({ vZorDealerId, ...query }) =>
      done(
        null,
        asked(query)
          .filter(({ dealer }) => fits(vZorDealerId, dealer?.id))
          .map(listed),
      ),
    '/KeyAccountVisit/GetKAListForMap': ({ vSortKey, vSortOrder, ...query }) => {
      const found = asked(query).filter(
        ({ kind, city, to, bought }) =>
          fits(query.vIndustry, kind) &&
          fits(query.vTransportGoods, kind) &&
          fits(query.nTransportLine, city) &&
          fits(query.nTransportLineEnd, to) &&
          bought >= Number(query.nSaleCountStart) &&
          bought <= Number(query.nSaleCountEnd || Number.POSITIVE_INFINITY),
      );
      const way = { asc: 1, desc: -1 }[vSortOrder];
      return done(
        null,
        (way ? found.toSorted((one, other) => way * compare(vSortKey, one, other)) : found).map(listed),
      );
    },

    '/KeyAccountVisit/GetVisitDetail': ({ vZorDealerID, vZorUserID, vKAID, vVisitID }) => {
      const account = accountWith(vKAID);
      const visit = vVisitID ? visitWith(vVisitID) : account && begin(account, vZorDealerID, vZorUserID);
      if (!visit) return refused('没有找到拜访单！');
      const { VADDRESS, VCITYNAME, VKANAME } = listed(visit.account);
      return done(
        {
          ID: visit.id,
          VFINISHSTATE: visit.state,
          VKANAME,
          VADDRESS,
          VCITYNAME,
          VARRANGERNAME: visit.with.name,
          VARRANGEPOSITION: visit.with.position,
          VVISITERNAME: visit.by.name,
          VVISITERTEL: visit.by.phone,
          VVISITAIM: visit.aim,
          VVISITRESULT: visit.result,
          VCHECKOPINION: visit.opinion,
        },
        // The smallest customers need no photos.
        visit.account.level === '01' ? [] : items,
        { datalist1: visit.photos },
      );
    },
    '/KeyAccountVisit/SaveVisit': ({ vFinishState, vVisitID, vPicDescList, ...written }) => {
      const visit = visitWith(vVisitID);
      if (!visit || !['00', '15'].includes(visit.state)) return refused('拜访单状态已变化，请刷新后重试！');
      Object.assign(visit, {
        state: vFinishState,
        with: { name: written.vArrangerName, position: written.vArrangePosition },
        by: { id: visit.by.id, name: written.vVisiterName, phone: written.vVisiterTel },
        aim: written.vVisitAim,
        result: written.vVisitResult,
      });
      for (const { IMGID, VDESC } of vPicDescList as Photo[]) {
        const described = visit.photos.find((one) => one.IMGID === IMGID);
        if (described) described.VDESC = VDESC;
      }
      return done();
    },
    '/KeyAccountVisit/SaveVisitCheck': ({ vVisitID, vBussinessType, vCheckDesc, vCheckResult }) => {
      const visit = visitWith(vVisitID);
      if (visit?.state !== '10') return refused('拜访单状态已变化，请刷新后重试！');
      // Headquarters ("01") confirm a visit. An office's approval is only its first review.
      const passed = vBussinessType === '01' ? '40' : '20';
      Object.assign(visit, { state: vCheckResult === '01' ? passed : '15', opinion: vCheckDesc });
      return done();
    },
    '/KeyAccountVisit/UploadVisitFile': ({ vVisitID, vFileData, vClass, ...place }) => {
      const visit = visitWith(vVisitID);
      if (!visit) return refused('没有找到拜访单！');
      const at = (lng: unknown, lat: unknown): Point => ({ lng: Number(lng), lat: Number(lat) });
      const away = metres(at(place.vPhotoLng, place.vPhotoLat), at(place.vCenterLng, place.vCenterLat));
      const one = photo(vClass, keepPicture(vFileData));
      if (place.vCenterLng && away > 5000) one.VOUTFLAG = '1';
      visit.photos.push(one);
      return done({ ...one, id: one.IMGID });
    },
    '/KeyAccountVisit/DeleteVisitFile': ({ nId }) => {
      for (const visit of visits) visit.photos = visit.photos.filter(({ IMGID }) => IMGID !== nId);
      return done();
    },

    '/KeyAccountVisit/GetKAVisitList': ({ vZorDealerId, ...query }) =>
      done(
        null,
        visitsAsked(query)
          .filter(({ dealer }) => dealer.id === vZorDealerId)
          .map(listedVisit),
      ),
    '/KeyAccountVisit/GetKAVisitCheckList': ({ vBussinessType, vBussinessID, ...query }) =>
      done(
        null,
        visitsAsked(query)
          .filter(({ dealer }) => vBussinessType === '01' || officeOf(dealer).id === vBussinessID)
          .map(listedVisit),
      ),

    '/KeyAccountVisit/GetKADetailForEnterprise': ({ vKAID }) => {
      const account = accountWith(vKAID);
      if (!account) return refused('没有找到客户！');
      return done({
        VKANAME: account.name,
        VCORPORATION: account.members[0]!.name,
        DSETUPDATE: `20${10 + (Number(vKAID) % 9)}-06-18`,
        NREGISTERED: String(account.vehicles * 10),
        VKACODE: `91${account.city}MA3C${account.id}X`,
        VCOMPANYTYPE: '有限责任公司（自然人投资或控股）',
        VREGADDRESS: listed(account).VADDRESS,
        VSCOPE: `道路普通货物运输；${goods(account)}运输；仓储服务；货物装卸；汽车租赁；汽车及配件销售（依法须经批准的项目，经相关部门批准后方可开展经营活动）`,
      });
    },
    '/KeyAccountVisit/GetKADetailForBusiness': ({ vKAID }) => {
      const account = accountWith(vKAID);
      if (!account) return refused('没有找到客户！');
      return done({
        VINDUSTRYNAMES: industry(account),
        VRANKING: `全省第 ${1 + (Number(vKAID) % 20)} 位`,
        VGOODSNAME: goods(account),
        VGOODSSOURCE: '长期合同货源',
        NLINENAME: cityName(account.city),
        NLINEENDNAME: cityName(account.to),
        VCARNATURE: '自有车辆为主，少量挂靠',
        VCARCYCLE: '5 年',
      });
    },
    '/KeyAccountVisit/GetKADetailForCooperation': ({ VKAID }) => {
      const account = accountWith(VKAID);
      if (!account) return refused('没有找到客户！');
      const top = Number(account.level);
      return done({
        // The customer has risen by one level every two years.
        levelList: years.map((year, at) => {
          const levelCode = Math.max(1, top - Math.floor((years.length - 1 - at) / 2));
          return { year, levelCode, value: dictionaryName('SPCUSLEVEL', `0${levelCode}`) };
        }),
        // The five parts make up all that it has bought.
        salesVolumeList: years.map((year, at) => ({ year, value: Math.round((account.bought * (at + 2)) / 20) })),
        vehicleList: models
          .slice(Number(VKAID) % 5)
          .slice(0, 4)
          .map(({ series, kind, drive, power }, at) => ({
            VSERIES: series,
            VMODEL: kind,
            VDRIVE: drive,
            VPOWER: power,
            NCOUNT: Math.round(account.bought / (at + 2)),
            VYEAR: years[at],
          })),
        authList: ['客户档案', '集采授权'].map((VFILENAME, at) => ({
          VFILENAME,
          DCREATE: dayAgo(400 + at * 30),
          VAUTHNAME: (account.dealer ?? dealers[0]!).name,
          DVALID: dayAgo(at * 30 - 330),
        })),
        visitList: visits.filter((visit) => visit.account === account).map(listedVisit),
        vAchievement: `累计采购 ${account.bought} 台，签订年度保养协议，建立驻厂服务点 1 个。`,
      });
    },
    '/KeyAccountVisit/GetKADetailForOrganization': ({ vKAID }) =>
      done({
        organizationList: (accountWith(vKAID)?.members ?? []).map(({ id, name, dept, position, phone, role }) => ({
          id,
          VNAME: name,
          VDEPT: dept,
          VPOSITION: position,
          VTEL: phone,
          VROLE: role,
        })),
      }),
    '/KeyAccountVisit/GetKADetailForResume': ({ vID }) => {
      // A member's id is that of his company and one more digit.
      const account = accountWith(vID.slice(0, -1));
      const member = account?.members.find(({ id }) => id === vID);
      if (!account || !member) return refused('没有找到人员！');
      return done({
        IMGID: `8${member.id}`,
        DTSTAMP: `${dayAgo(60)} 09:30:00.120`,
        VNAME: member.name,
        VTEL: member.phone,
        VSEXNAME: member.name.endsWith('燕') ? '女' : '男',
        VNATIONNAME: '汉族',
        DBIR: '1976-04-12',
        VPOLOTICS: '群众',
        VRELIGION: '无',
        VADDRESS: cityName(account.city),
        NHEIGHT: '175cm',
        NWEIGHT: '72kg',
        VHOBBY: '钓鱼、羽毛球',
        VDRINK: '少量',
        VSMOKE: '否',
        VBACKGROUND: '大学本科',
        VPROFESS: `1998-2006 ${cityName(account.city)}运输公司 调度\n2006-2014 ${account.name} 车队长\n2014 至今 ${account.name} ${member.position}`,
        VACH: '市物流行业先进个人',
        VEVA: '熟悉车辆技术，重视出勤率与服务响应，决策果断。',
      });
    },
  },
} satisfies Answers;
