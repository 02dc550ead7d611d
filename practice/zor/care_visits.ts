import type { StoredAnswers } from '../../src/zor/customer_visit/services';
import { keepPaper, keepPicture } from '../pictures';
import { type Answers, done, refused } from '../server';
import { ago, type Customer, customers, dayAgo, dealers, dice, models, people, pick } from '../world';
import { type DealerScope, isAskedFor, monthDays, vehicles } from './story';

/** Care for the customers of the first dealer: planned by month, charged to its invoices. */

interface Visit {
  id: string;
  plan: Plan;
  customer: Customer;
  /** The kind of care, which services call `VACTIVITYLEVEL`. */
  level: string;
  /** Belongs to the maker's club. */
  member: boolean;
  /** An appeal has taken the customer off the plan. */
  appealed: boolean;
  /** Grows with every change of the visit, and gives it a new stamp. */
  version: number;
  /** The form as it was last saved. Its state `VTATUS` is "" before the visit, "02" when saved, "03" when published. */
  record: any;
  costs: Cost[];
  photos: { id: string; at: string }[];
}
interface Plan {
  number: string;
  month: string;
  text: string;
}
type Cost = ReturnType<typeof costOf>;

const roll = dice(11104);
const monthsAgo = (months: number) => monthDays(-months)[0].slice(0, 7).replace('-', '/');
const plans: Plan[] = (
  [
    [0, '月度走访：重点客户'],
    [0, '月度走访：新购车客户'],
    [1, '月度走访：重点客户'],
  ] as const
).map(([months, text], at) => {
  const month = monthsAgo(months);
  return { number: `GH${month.replace('/', '')}0${at + 1}`, month, text };
});

const own = customers.filter(({ province }) => province === dealers[0]!.province);
let lastId = 81000;
const accountKinds = ['普通客户', '普通客户', 'A级大客户', '普通客户'];
const visits: Visit[] = plans.flatMap((plan, at) =>
  Array.from({ length: at === 1 ? 3 : 7 }, (_, row) => {
    // Each plan has customers of its own.
    const customer = own[at * 9 + row]!;
    // In this month's plans the first three are still to be visited.
    const status = row < 3 && at < 2 ? '' : ['', '02', '03'][row % 3]!;
    return {
      id: String(++lastId),
      plan,
      customer,
      level: pick(['C', 'C', 'E', 'F'], roll()),
      member: row % 5 !== 3,
      appealed: row === 6,
      version: 1,
      record: {
        VTATUS: status,
        VFLAG: status === '03' ? '1' : '0',
        VKAFLAG: accountKinds[row % accountKinds.length],
        NBUDGET: 0,
        VVISITORTEL: status && people[0]!.phone,
        VVISITORNAME: status && people[0]!.name,
        DCAREACTIVITY: status && dayAgo(at === 2 ? 30 : 1),
        ...(status && {
          VCUSOTHER2: '岚川480牵引车三台',
          VCARESUMMARY: '车辆出勤正常，司机反映油耗比去年低，计划年底再看一台新车。',
          GCJDM: '1',
          VCUSOTHER1: '了解阶段',
        }),
      },
      costs: [],
      photos: [],
    };
  }),
);
export const careVisitIn = (state: string) => visits.find(({ record }) => record.VTATUS === state)!;
const visitOf = (id: unknown) => visits.find((visit) => visit.id === String(id));
/** The visit's own record has another number than the planned visit. */
export const recordId = ({ id }: Visit) => `7${id}`;
const visitOfRecord = (id: unknown) => visits.find((visit) => recordId(visit) === String(id));
/** The day on which the practice services started. With today's, a stamp would change at midnight, not with its visit. */
const firstDay = dayAgo(0);
const stampOf = ({ version }: Visit) => `${firstDay} 08:00:0${version % 10}.${version}`;

const invoices = [
  {
    id: '9101',
    number: '37002600118820',
    at: dayAgo(24),
    items: [
      ['保温杯', 68, 40],
      ['车载收纳箱', 129.5, 20],
    ],
  },
  { id: '9102', number: '37002600120417', at: dayAgo(17), items: [['润滑脂', 45.9, 60]] },
  {
    id: '9103',
    number: '37002600121935',
    at: dayAgo(6),
    items: [
      ['粮油礼盒', 158, 30],
      ['毛巾套装', 19.7, 100],
      ['雨伞', 35, 25],
    ],
  },
] as const;
for (const { id, number, at, items } of invoices)
  keepPaper(`6${id}`, () => [
    `增值税普通发票　${number}`,
    `开票日期　${at}`,
    ...items.map(([name, price, quantity]) => `${name}　¥${price} × ${quantity}`),
  ]);
const items = invoices.flatMap((invoice) =>
  invoice.items.map(([name, price, quantity], at) => ({
    invoice,
    name,
    price,
    quantity,
    id: `${invoice.id}${at + 1}`,
  })),
);
const usedOf = (id: string) =>
  visits.flatMap(({ costs }) => costs).reduce((sum, { SONID, NQTY }) => sum + (SONID === id ? NQTY : 0), 0);
const costOf = ({ id, name, price, invoice }: (typeof items)[number], NQTY: number) => ({
  ID: String(++lastId),
  NROW: 1,
  VITEM: name,
  NPRICE: price,
  NQTY,
  NAMT: Math.round(price * NQTY * 100) / 100,
  VINVOICENO: invoice.number,
  SONID: id,
});
visits.forEach((visit, at) => {
  if (!visit.record.VTATUS) return;
  visit.costs = [costOf(items[at % items.length]!, 1 + (at % 3))];
  visit.record.NBUDGET = visit.costs[0]!.NAMT;
});

/** The customer's vehicles, two at most. Once he has been visited, all are in use. */
const vehicleUse = ({ customer, record }: Visit) => {
  const at = customers.indexOf(customer);
  return vehicles
    .slice(at * 2 + 40)
    .slice(0, at % 3)
    .map(({ vin }, row) => ({
      vVin: vin,
      vLpn: `鲁A${20318 + at * 71 + row * 7}`,
      vUseStatus: record.VTATUS ? '正常使用' : '',
      vUseStatusDesc: '',
    }));
};
/** The questionnaires that were sent, by their visits' ids. Until then a visit has answers that are made up. */
const answers = new Map<string, StoredAnswers>();
const answersOf = (visit: Visit): StoredAnswers =>
  answers.get(visit.id) ?? {
    useStatusList: vehicleUse(visit),
    buyList: [],
    suggestList: visit.record.VTATUS ? [{ ID: `s${visit.id}`, VREMARK: '希望配件到货再快一些' }] : [],
  };

/** Each name once, as a choice. */
const choices = (...names: string[]) =>
  [...new Set(names)].map((name, at) => ({ VDICTCHILD: String(at + 1).padStart(2, '0'), VDICTCHILDNAME: name }));

/** The visits of a tab: "04" shows all; a visit without a state is still to be made, which is "01". */
const ofType = (type: string) => (visit: Visit) => type === '04' || (visit.record.VTATUS || '01') === type;
const matches =
  (text: string) =>
  ({ customer }: Visit) =>
    [customer.firm || customer.name, customer.phone].some((one) => one.includes(text.trim()));
/** All visits are to customers of the first dealer, so only he and the maker see them. */
const isSeenBy = (scope: DealerScope) => isAskedFor(dealers[0]!, scope);
const states: Record<string, string> = { '': '待拜访', '02': '已保存', '03': '已发布' };
const rowOf = (visit: Visit) => {
  const { record, customer } = visit;
  return {
    NDETAILID: visit.id,
    VCUSNAME: customer.firm || customer.name,
    VCUSLEVEL: customer.level,
    VMOBILE: customer.phone,
    HYFLG: visit.member ? '1' : '0',
    VACTIVITYLEVEL: visit.level,
    VFINISH: visit.appealed ? '05' : '00',
    VTATUSCODE: record.VTATUS,
    VTATUS: states[record.VTATUS],
    EDITFLG: visit.plan.month === monthsAgo(0) ? '0' : '1',
    DCAREACTIVITY: record.DCAREACTIVITY,
    NAMT: record.NBUDGET,
    VCARESUMMARY: record.VCARESUMMARY,
    VVISITORNAME: record.VVISITORNAME,
    VVISITORTEL: record.VVISITORTEL,
  };
};

export default {
  zor: {
    '/CustomerVisit/GetCustomerVisitList': ({ vVisitType, vSelectValue, vDealerId }) => {
      const all = isSeenBy(vDealerId) ? visits.filter(matches(vSelectValue)) : [];
      const count = (type: string) => all.filter(ofType(type)).length;
      const shown = all.filter(ofType(vVisitType));
      const months = [...new Set(shown.map(({ plan }) => plan.month))];
      return done(
        {
          vToVisitCount: count('01'),
          vVisitingCount: count('02'),
          vVisitedCount: count('03'),
          vAllCount: all.length,
        },
        months.map((month) => ({
          VPLANYM: month,
          second: plans
            .filter((plan) => plan.month === month && shown.some((visit) => visit.plan === plan))
            .map(({ number, text }) => ({ VBILLNO: number, VTEXT: text })),
        })),
      );
    },
    '/CustomerVisit/GetCustomerVisitListDetails': ({ vBillNo, vVisitType, vSelectValue }) =>
      done(
        null,
        visits
          .filter(({ plan }) => plan.number === vBillNo)
          .filter(ofType(vVisitType))
          .filter(matches(vSelectValue))
          .map(rowOf),
      ),
    '/CustomerVisit/GetCustomerMaintenance': ({ vDetailId }) => {
      const visit = visitOf(vDetailId);
      if (!visit) return done(null, [], { datalist1: [] });
      const { customer, level, record, costs } = visit;
      const about = {
        NDETAILID: visit.id,
        // The record's id and stamp exist from the first save on.
        ID2: record.VTATUS && recordId(visit),
        DTSTAMP: record.VTATUS && stampOf(visit),
        VCUSCODE: customer.id,
        VCUSNAME: customer.firm || customer.name,
        VMOBILE: customer.phone,
        VCUSLEVEL: customer.level,
        VACTIVITYLEVEL: level,
      };
      return done(null, [{ ...record, ...about }], { datalist1: costs });
    },
    '/CustomerVisit/GetDtstamp': ({ nMainId, vDtstamp }) => {
      const visit = visitOfRecord(nMainId);
      return done({ vDtstamp: visit && stampOf(visit) === vDtstamp ? vDtstamp : '' });
    },
    '/CustomerVisit/UpdPhoto': ({ vId }) => (visitOfRecord(vId) ? done() : refused('没有找到这次拜访')),
    '/CustomerVisit/SaveCustomer': ({ visitData, visitDataList, srcVisitDataList, vStatus }) => {
      // The form sends back all that it was given, also the id, which it doesn't read.
      const visit = visitOf((visitData as { NDETAILID?: string }).NDETAILID);
      if (!visit) return refused('没有找到这次拜访');
      if (visit.record.VTATUS === '03') return refused('该拜访已发布，不能修改！');
      if (visit.record.VTATUS && visitData.DTSTAMP !== stampOf(visit)) return refused('当前维护的数据已经被更新！');
      visit.record = { ...visitData, VTATUS: vStatus };
      // A row without an id is stored as a new one, however often it is sent.
      const sent = (visitDataList as Cost[]).map((cost) => ({ ...cost, ID: String(cost.ID || ++lastId) }));
      // What is sent takes the place of the rows that the form began with. Others stay.
      const replaced = [...srcVisitDataList, ...sent].map(({ ID }) => ID);
      visit.costs = [...visit.costs.filter(({ ID }) => !replaced.includes(ID)), ...sent];
      visit.version++;
      return done();
    },
    '/CustomerVisit/CancelPublish': ({ vId }) => {
      const visit = visitOfRecord(vId);
      if (!visit) return refused('没有找到这次拜访');
      visit.record.VTATUS = '02';
      visit.version++;
      return done();
    },

    '/CustomerVisit/GetProvinceCityForVisitQuestionnaire': () => {
      const provinces = [...new Set(dealers.map(({ province }) => province))];
      return done({
        cityList: provinces.map((vprovincename) => ({
          vprovincename,
          child: dealers.filter(({ province }) => province === vprovincename).map(({ city }) => ({ vcityname: city })),
        })),
      });
    },
    '/CustomerVisit/GetVisitQuestionnaireDetail': ({ vID }) => {
      const visit = visitOf(vID);
      if (!visit) return refused('没有找到这次拜访');
      return done({
        ...answersOf(visit),
        mdmMsg: vehicleUse(visit).length ? '该客户有1台车辆即将到保养里程，请提醒客户进站！' : '',
        useDescList: choices('正常使用', '在用有问题', '停运', '已出售'),
        seriesList: choices(...models.map(({ series }) => series)),
        cabList: choices('高顶双卧', '平顶双卧', '标准半排'),
        driveTypeList: choices(...models.map(({ drive }) => drive)),
        sexList: choices('男', '女'),
      });
    },
    '/CustomerVisit/SaveVisitQuestionnaire': (sent) => {
      const buy = {
        ID: sent.vBuyID || String(++lastId),
        VCITY: sent.vCity,
        VNAME: sent.vName,
        VSEX: sent.vSex,
        VMOBILE: sent.vMobile,
        VSERIES: sent.vSeries,
        VCAB: sent.vCab,
        VHORSEPOWER: sent.vHorsePower,
        VDRIVETYPE: sent.vDriveType,
      };
      answers.set(sent.vID, {
        useStatusList: sent.vUseStatusList as StoredAnswers['useStatusList'],
        buyList: sent.vBuy === '1' ? [buy] : [],
        suggestList: [{ ID: sent.vSuggestID || String(++lastId), VREMARK: sent.vRemark }],
      });
      return done();
    },

    '/CustomerVisit/GetInvoice': ({ vInvoiceNo, vDealerId }) =>
      done(
        null,
        items
          .filter(({ invoice }) => invoice.number.includes(vInvoiceNo) && isSeenBy(vDealerId))
          .map(({ id, name, price, quantity, invoice }) => ({
            ID: invoice.id,
            VINVOICENO: invoice.number,
            DINVOICE: invoice.at,
            NINVOICEAMT: invoice.items.reduce((sum, [, each, count]) => sum + each * count, 0),
            SONID: id,
            VITEMNAME: name,
            NPRICE: price,
            NQTY: quantity,
            NAMT: price * quantity,
            USEDNQTY: usedOf(id),
            OCCUPYNAMT: usedOf(id) * price,
          })),
      ),
    // One invoice has no picture.
    '/CustomerVisit/GetInvoiceInfo': ({ nMainId }) =>
      done({ imageId: nMainId === '9102' ? '' : `6${nMainId}`, dtstamp: ago(20), nmainId: nMainId }),

    '/CustomerVisit/GetVisitMsg': ({ vId }) => {
      const visit = visitOfRecord(vId);
      if (!visit) return refused('没有找到这次拜访');
      const vMsg = `【zu】尊敬的${visit.customer.name}，${dealers[0]!.name}已对您进行关怀拜访，请将验证码告知走访人。`;
      return done({ vMsg, vMobile: visit.customer.phone });
    },
    // No message is sent in practice. The code is the last six digits of the customer's number.
    '/CustomerVisit/SendVerificationCode': ({ vMobile }) => done({ vCode: vMobile.slice(-6) }),
    '/CustomerVisit/SaveVisitMsgStatus': ({ vId, vStatus }) => {
      const visit = visitOfRecord(vId);
      if (!visit) return refused('没有找到这次拜访');
      visit.record.VFLAG = vStatus;
      return done();
    },

    '/CustomerVisit/GetCusPhotoInfo': ({ nMainId }) => {
      const photo = visitOfRecord(nMainId)?.photos.at(-1);
      return done({ imageId: photo?.id ?? '', nmainId: nMainId, dtstamp: photo?.at ?? '' });
    },
    '/FileAbout/UploadAttachmentFile': ({ nMainId, vFileData }) => {
      const visit = visitOfRecord(nMainId);
      if (!visit) return refused('没有找到这次拜访');
      // The picture can also be asked for by the id of the visit's record.
      keepPicture(vFileData, undefined, nMainId);
      const id = keepPicture(vFileData);
      visit.photos.push({ id, at: ago(0) });
      return done({ id });
    },
    '/FileAbout/DeleteAttachmentFile': ({ nId }) => {
      for (const visit of visits) visit.photos = visit.photos.filter(({ id }) => id !== nId);
      return done();
    },
  },
} satisfies Answers;
