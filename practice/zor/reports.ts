import { getNWeekByStr } from '../../src/common/weeks';
import { dailyFields, weeklyFields } from '../../src/zor/daily_weekly/fields';
import { weekName, weekNameOf } from '../../src/zor/daily_weekly/records';
import type { Report } from '../../src/zor/daily_weekly/services';
import { type Answers, done, pageOf, refused } from '../server';
import { dayAgo, dice, pick } from '../world';
import { compact, offices } from './story';

/** The regions that the reporting offices belong to. */
const areas = [
  { ID: '-1', NAME: '全国' },
  { ID: '0', NAME: '东部' },
  { ID: '1', NAME: '西部' },
];
interface ReportingOffice {
  id: string;
  name: string;
  area: string;
}
/** Enough offices for more than one page. */
const others =
  `浙江 安徽 福建 广东 辽宁 吉林 山西 陕西 四川 云南 甘肃 新疆 湖北 湖南 江西 广西 海南 贵州 重庆 宁夏 青海 西藏 天津
  上海 北京 内蒙古 黑龙江 青岛 临沂 潍坊 唐山 邯郸 洛阳 南阳 徐州 苏州 宁波 温州 厦门 深圳 东莞 大连 沈阳 长春 大同 榆林 绵阳
  大理 兰州 喀什 包头 鄂尔多斯 赤峰 银川 西宁 拉萨 桂林 柳州 遵义 珠海 佛山 泉州 赣州 襄阳 宜昌 岳阳`.split(/\s+/);
export const reportingOffices: ReportingOffice[] = [
  ...offices,
  ...others.map((place, at) => ({ id: String(1015 + at), name: `${place}商代处` })),
].map(({ id, name }, at) => ({ id, name, area: at % 5 < 3 ? '0' : '1' }));
const inArea = (area: unknown) => reportingOffices.filter((office) => String(area) === '-1' || office.area === area);

const works = [
  '走访泉城物流，跟进12台牵引车招标，确认交付周期与金融方案',
  '组织经销商库存盘点，超期车辆制定促销政策',
  '协调服务站配件到货，解决客户停车待件问题',
  '参加砂石料运输客户推介会，收集自卸车意向客户',
  '拜访区域运管部门，了解超限治理新规',
  '新产品上市培训，覆盖辖区全部销售顾问',
];
const laws = [
  '省内国道治超加严，六轴车需求上升',
  '国四车辆提前报废补贴延长至年底',
  '城区限行范围扩大，新能源牵引车咨询增多',
  '无变化',
];
const strategies = [
  '竞品推出首付一成、免息一年的金融政策',
  '竞品牵引车终端降价八千元，并赠送两次保养',
  '竞品在物流园设驻点，现场签单赠送油卡',
];
const problems = ['牵引车现车不足，客户等待超过三周', '自卸车询价多、成交少，客户等待工程款', '二手车置换价格偏低'];
const roll = dice(121);
const count = (most: number) => Math.floor(roll() * most);
let lastId = 52000;
const empty = (fields: readonly string[]): Report =>
  Object.fromEntries(fields.map((name) => [name, name.startsWith('N') ? 0 : '']));

/** The service department of the user's office. */
const department = { vorgtype: 'A30', norgid: 3011, norgname: '山东服务部' };

/** The figures of an office's day, which come from other systems. */
const figures = () => ({
  NJKDAY: count(12),
  NJKMONTH: 40 + count(80),
  NORDDAY: count(6),
  NORDMONTH: 10 + count(50),
  NNOPAY: 5 + count(30),
  NINVFACTORY: 60 + count(90),
  NINVFACTORYOUT: count(12),
  NINVBUYOUT: 30 + count(60),
  NINVAGE3: count(20),
  NINVAGE6: count(8),
  NREFORMFACTORY: count(9),
  NREFORMBUYOUT: count(9),
  NSVCDAYIN: 8 + count(30),
  NSVCMONTHIN: 260 + count(300),
  NSVCMONTHOUT: 60 + count(90),
  NHELPOUT: count(4),
  NHELPOUTMONTH: 12 + count(20),
});
/** Today's figures, which a new daily report begins with. */
const todaysFigures = figures();
const head = ({ id, name }: ReportingOffice, day: string) => ({
  ID: ++lastId,
  DTSTAMP: `${day} 18:00:00`,
  NCOMPANYID: 10,
  NOPERATORID: 601,
  DOPERATORDATE: day,
  NORGAN: Number(id),
  VORGANNAME: name,
});
/** Some offices leave out a report now and then. The user's own has not yet written about today and this week. */
const isMissing = (office: ReportingOffice, turn: number) =>
  (Number(office.id) + turn) % 5 === 0 || (!turn && office.id === offices[0]!.id);

/** The last 17 days: more than one page of an office's reports. */
const daily: Report[] = Array.from({ length: 17 }, (_, at) => dayAgo(at)).flatMap((day, at) =>
  reportingOffices
    .filter((office) => !isMissing(office, at))
    .map((office) => ({
      ...empty(dailyFields),
      ...head(office, day),
      ...figures(),
      NSVCDAYOUT: count(9),
      VSYSTEMFLAG: 'app',
      NORGANA3: department.norgid,
      VTOP1: pick(works, roll()),
      VTOP2: pick(works, roll()),
      VJKTYPE: '物流园驻点集客',
      VDEALTYPE: '',
      VACTIVITYTHEMEORGAN: at % 3 ? '' : '秋季换购专场',
      VACTIVITYPLACEORGAN: at % 3 ? '' : '泉城物流园',
    })),
);
/** This week and the ten before. */
const weekly: Report[] = Array.from({ length: 11 }, (_, at) => getNWeekByStr(compact(dayAgo(7 * at)))).flatMap(
  ({ bWeek = '', eWeek = '', week }, at) =>
    reportingOffices
      .filter((office) => !isMissing(office, at))
      .map((office) => ({
        ...empty(weeklyFields),
        ...head(office, eWeek),
        VMONWEEK: weekName(bWeek, week),
        DBEGION: bWeek,
        DEND: eWeek,
        DDATE: eWeek,
        VFLAG: 'app',
        VTOP1: pick(works, roll()),
        VTOP2: pick(works, roll()),
        VTOP3: pick(works, roll()),
        VCUSTOMERVISIT: '走访恒信建材、远通运输，确认年底前更新计划',
        VLAWS: pick(laws, roll()),
        VSTRATEGY: pick(strategies, roll()),
        VDESCRIPTION: pick(problems, roll()),
        VMEASURES: '协调邻近商代处调拨现车',
        ...(roll() < 0.6 && { VDIFFICULTIES: '480马力牵引车资源紧张', VSUPPORT: '请总部优先安排排产' }),
      })),
);

/** Adds what is in a report only to be read: its place in the list, and the shares in per cent. */
const withShares = (report: Report, at: number): Report => {
  const share = (part: unknown, whole: unknown) => `${whole ? Math.round((100 * Number(part)) / Number(whole)) : 0}%`;
  return {
    ...report,
    RN: at + 1,
    CJCQB: share(report.NINVFACTORYOUT, report.NINVFACTORY),
    MD3B: share(report.NINVAGE3, report.NINVBUYOUT),
    MD6B: share(report.NINVAGE6, report.NINVBUYOUT),
  };
};
const ofOffice = (organ: unknown) => (report: Report) => !organ || String(report.NORGAN) === organ;
/** The newest first. */
const newestBy = (field: 'DOPERATORDATE' | 'DBEGION') => (one: Report, other: Report) =>
  String(other[field]).localeCompare(String(one[field]));
export const dailyReports = (day: string, organ?: unknown) =>
  daily
    .filter(ofOffice(organ))
    .filter(({ DOPERATORDATE }) => !day || compact(String(DOPERATORDATE)) === compact(day))
    .sort(newestBy('DOPERATORDATE'))
    .map(withShares);
/** The reports of one week by its name, or of a whole month by the beginning of that name. */
export const weeklyReports = (name: string, organ?: unknown) =>
  weekly
    .filter(ofOffice(organ))
    .filter(({ VMONWEEK }) => String(VMONWEEK).startsWith(name))
    .sort(newestBy('DBEGION'));
let saves = 0;
/** Who saved a report last, by its id. */
const writers = new Map<unknown, string>();
/** Stores a report, unless the office has another one for the period, or it would undo a colleague's change. */
function store(all: Report[], sent: Report, period: 'DOPERATORDATE' | 'VMONWEEK', userid: string) {
  const same = all.find((one) => ofOffice(sent.NORGAN)(one) && one[period] === sent[period]);
  if (same && String(same.ID) !== sent.ID) return refused('该期报告已经提交，请刷新列表后修改！');
  const office = reportingOffices.find(({ id }) => id === sent.NORGAN);
  const before = all.find(({ ID }) => String(ID) === sent.ID);
  const ID = before ? before.ID : ++lastId;
  // After his first save a writer has no stamp yet, so whoever saved last needs none.
  const isOld = before && before.DTSTAMP !== sent.DTSTAMP;
  if (isOld && writers.get(ID) !== userid) return refused('该报告已被同事修改，请刷新列表后再填写！');
  writers.set(ID, userid);
  const stored = { ...sent, ID, DTSTAMP: `${dayAgo(0)} ${++saves}`, VORGANNAME: office?.name };
  if (before) all[all.indexOf(before)] = stored;
  else all.push(stored);
  return done({ Rows: 1, ID });
}

const organs = [{ vorgtype: 'A10', norgid: Number(offices[0]!.id), norgname: offices[0]!.name }, department];
/** Two colleagues of an office, and somebody who only belongs to the service department. */
const reporters: Record<string, typeof organs> = { 601: organs, 602: organs, 604: organs.slice(1) };

const stations = ['济南泉城服务站', '青岛海川服务站', '临沂蒙山服务站', '潍坊鲁中服务站', '烟台港城服务站'];
const kinds = ['进站台次', '保内维修', '保外维修', '外出救援', '配件销售(万元)', '客户投诉', '超时工单'];

export default {
  zor: {
    '/DailyWeekly/GetNorgidbyOperatorId': ({ OperatorId }) => done({ orgidData: reporters[OperatorId] ?? [] }),
    '/DailyWeekly/GetDailyReportList': ({ vymd, vorgan, pageNum }) =>
      done({ dailyData: pageOf(dailyReports(vymd, vorgan), pageNum, 10) }),
    '/DailyWeekly/GetNewDailySales': () => done({ DETAILDATA: [todaysFigures] }),
    '/DailyWeekly/SaveDailyData': ({ data }, { userid }) => store(daily, data, 'DOPERATORDATE', userid),
    '/DailyWeekly/GetWeeklyReportList': ({ vmonweek, vorgan, pageNum }) =>
      done({ weeklyData: pageOf(weeklyReports(vmonweek, vorgan), pageNum, 10) }),
    '/DailyWeekly/SaveWeeklyData': ({ data }, { userid }) => store(weekly, data, 'VMONWEEK', userid),

    '/DailyWeekly/GetStatisAreaList': () => done(null, areas),
    '/DailyWeekly/SearchReportDailyList': ({ vYmd, areaID }) =>
      done(
        null,
        inArea(areaID).flatMap(({ id }) => dailyReports(vYmd, id)),
      ),
    '/DailyWeekly/SearchReportWeeklyList': ({ vYmd, areaID }) =>
      done(
        null,
        inArea(areaID).flatMap(({ id }) => weeklyReports(weekNameOf(vYmd), id)),
      ),
    '/DailyWeekly/SearchDailyWeeklyList': ({ curPage, pageSize, vYmd, areaID }) =>
      done(
        null,
        pageOf(inArea(areaID), curPage, pageSize).map(({ id, name }) => ({
          NORGAN: Number(id),
          VORGANNAME: name,
          DAILYID: dailyReports(vYmd, id)[0]?.ID ?? '',
          WEEKLYID: weeklyReports(weekNameOf(vYmd), id)[0]?.ID ?? '',
        })),
      ),
    '/DailyWeekly/GetDailyDetail': ({ vYmd, orgID }) => done(null, dailyReports(vYmd, orgID)),
    '/DailyWeekly/GetWeeklyDetail': ({ vYmd, vmonweek, orgID }) =>
      done(null, weeklyReports(vmonweek || weekNameOf(vYmd), orgID)),

    '/DailyWeekly/GetWorkDailyList': ({ vYmd, areaID, curPage, pageSize }) => {
      const reports = vYmd.includes('周') ? weeklyReports : dailyReports;
      const rows = inArea(areaID).flatMap(({ id, name }) =>
        reports(vYmd, id).map((report) => ({ ...report, VTEXT: name, NORNAME: name })),
      );
      return done({ DAILYDATA: pageOf(rows, curPage, pageSize) });
    },
    '/DailyWeekly/GetWeekDetailList': ({ vYmd, norgan }) => done({ WEEKDATA: weeklyReports(vYmd, norgan) }),

    '/DailyWeekly/GetServiceWeeklyDetail': ({ vBeginDate, vEndDate }) => {
      const seeded = dice(Number(compact(vBeginDate)) + Number(compact(vEndDate)));
      return done(
        { typeList: kinds.map((NAME, at) => ({ ID: `N${at + 1}`, NAME })) },
        stations.map((NAME) => ({
          NAME,
          ...Object.fromEntries(kinds.map((_, at) => [`N${at + 1}`, Math.floor(seeded() * (at < 3 ? 160 : 12))])),
        })),
      );
    },
  },
} satisfies Answers;
