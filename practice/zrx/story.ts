import { ago, type Dealer, dayAgo, dealers, dice, happened, models, pick, type VehicleModel } from '../world';

/**
 * What the approvals service remembers: what dealers have asked for, how far it is, and who decided. Each screen's
 * answers are made from these records, so that a decision moves a document from one list, and badge, to the next.
 */

interface Requested {
  id: string;
  number: string;
  dealer: Dealer;
  by: string;
  asked: string;
  model: VehicleModel;
  vin: string;
  /** "10": nobody has decided yet. The codes after it depend on what is asked for. */
  state: string;
  reason: string;
  /** Changes with every change of the record: the service refuses a decision that comes with an older stamp. */
  stamp: string;
}
export type DocumentKind = 'preOrder' | 'reduction' | 'monitored' | 'cash' | 'transfer';
export interface Document extends Requested {
  kind: DocumentKind;
  quantity: number;
  /** The day that the approver has planned. */
  planned?: string;
}
export interface Claim extends Requested {
  kind: 'major' | 'goodwill';
  type: string;
  fault: string;
  estimate: number;
  /** Who decided each level, and when. */
  levels: Record<number, { id: string; day: string }>;
  /** Who refused it or sent it back, and from which state. */
  closed?: { id: string; from: string };
}
export interface Application extends Requested {
  quantity: number;
  /** By when the dealer needs the vehicles. */
  need: string;
  /** Why it was sent back. */
  rejection: string;
}

let changes = 0;
export const newStamp = () => `${new Date().toISOString().slice(0, 19)}.${String(++changes % 1000).padStart(3, '0')}`;

/** Who asks, one for each dealer. */
const applicants = ['王建国', '孙志强', '马永胜', '郑丽华', '冯文斌', '韩立民', '徐新宇'];
const roll = dice(17);
let last = 71000;
/** A moment some days ago, as this service writes most of them. */
export const momentAgo = (days: number) => ago(days).replace(' ', 'T');
/** A moment in the working hours of a day, so many days ago. */
const workingMoment = (days: number) =>
  happened(days, 8 + Math.floor(roll() * 9), Math.floor(roll() * 60)).replace(' ', 'T');
/** What somebody asked for so many days ago. */
function requested(days: number, state: string, reason: string): Requested {
  const dealer = pick(dealers, roll());
  const id = String(++last);
  return {
    id,
    number: `ZR${dayAgo(days).slice(2).replaceAll('-', '')}${id.slice(-3)}`,
    dealer,
    by: applicants[dealers.indexOf(dealer)]!,
    asked: workingMoment(days),
    model: pick(models, roll()),
    vin: `LZU${pick(['GJ', 'KC', 'DB'], roll())}4${String(Math.floor(roll() * 1e11)).padStart(11, '0')}`,
    state,
    reason,
    stamp: newStamp(),
  };
}

const reasons: Record<DocumentKind, string[]> = {
  preOrder: [
    '港口集装箱运输旺季将至，客户已签意向。',
    '物流园区车队更新，首批需在月底前到店。',
    '展厅现车不足，补充热销车型，另有三位老客户预交订金等车，希望优先排产并按计划日期发运。',
  ],
  reduction: ['库龄超过180天，拟让价促销。', '竞品同配置降价，客户要求跟进，否则转投竞品。', '批量成交优惠。'],
  monitored: ['客户贷款已批，今日放款，申请提前提车。', '展会展示用车，会后归还监管库。', '全款客户等车上牌。'],
  cash: ['车款已全额到账，客户在店等待提车。', '客户当日付清尾款。'],
  transfer: ['客户指定颜色，本店无现车。', '平衡区域库存，客户已交订金。'],
};
/** How many days ago each document was asked for: first those that still wait, then the approved ones. */
const ages: Record<DocumentKind, [waiting: number[], approved: number[]]> = {
  preOrder: [
    [0, 0, 0, 1, 2, 5, 33, 40],
    [0, 3, 6, 9, 31, 35, 38],
  ],
  reduction: [
    [0, 2],
    [4, 8, 15],
  ],
  monitored: [
    [0, 1, 3],
    [2, 6],
  ],
  cash: [[0], [0, 1, 5]],
  transfer: [
    [1, 4],
    [7, 12],
  ],
};
export const approvedState = (kind: DocumentKind) => (kind === 'reduction' ? '15' : '20');
/** Only pre-orders and price reductions can be for several vehicles. */
function quantityOf(kind: DocumentKind): number {
  if (kind === 'preOrder') return 2 + Math.floor(roll() * 28);
  return kind === 'reduction' ? 1 + Math.floor(roll() * 3) : 1;
}
export const documents: Document[] = (Object.keys(ages) as DocumentKind[]).flatMap((kind) =>
  ['10', approvedState(kind)].flatMap((state, at) =>
    ages[kind][at]!.map((days) => ({
      ...requested(days, state, pick(reasons[kind], roll())),
      kind,
      quantity: quantityOf(kind),
    })),
  ),
);

const faults = [
  '变速箱二轴异响，需更换总成',
  '发动机拉缸，更换中缸总成',
  '后桥主减齿轮断齿',
  '尿素泵失效，多次维修未果',
  '驾驶室翻转油缸漏油',
];
/** One entry for each claim: how many days ago it was made, and its state. */
const claimsOf: Record<Claim['kind'], [days: number, state: string][]> = {
  major: [
    [0, '10'],
    [1, '10'],
    [2, '20'],
    [5, '20'],
    [6, '30'],
    [9, '50'],
    [14, '60'],
    [16, '55'],
  ],
  goodwill: [
    [0, '10'],
    [1, '30'],
    [3, '20'],
    [7, '40'],
    [12, '15'],
  ],
};
/** Who decides on claims, and at which levels, by the users' ids. */
export const approvers: Record<string, { name: string; levels: number[] }> = {
  601: { name: '陈立', levels: [1, 2] },
  603: { name: '周敏', levels: [3, 4, 5] },
};
/** The level that has to decide a claim in this state; 0 when none has to. */
export const levelOf = (state: string) => (state.endsWith('0') && state <= '50' ? Number(state) / 10 : 0);
export const claims: Claim[] = (['major', 'goodwill'] as const).flatMap((kind) =>
  claimsOf[kind].map(([days, state]) => {
    // The levels below the claim's own have decided, up to two of them a day.
    const passed = Array.from({ length: Number(state.charAt(0)) - 1 }, (_, at) => [
      at + 1,
      { id: at < 2 ? '601' : '603', day: momentAgo(days - at / 2) },
    ]);
    return {
      ...requested(days, state, '车辆在质保期内，正常保养，故障前无碰撞和超载记录，附检测报告。'),
      kind,
      type: pick(['01', '02'], roll()),
      fault: pick(faults, roll()),
      estimate: 3000 + Math.floor(roll() * 900) * 100,
      levels: Object.fromEntries(passed),
      closed: state.endsWith('5') ? { id: '601', from: `${state.charAt(0)}0` } : undefined,
    };
  }),
);

const applied: [days: number, state: string][] = [
  [0, '10'],
  [0, '10'],
  [1, '10'],
  [0, '20'],
  [2, '20'],
  [4, '30'],
  [6, '40'],
];
export const applications: Application[] = applied.map(([days, state]) => ({
  ...requested(days, state, '客户定制配置，常规库存无匹配车型，申请单独排产。'),
  quantity: 1 + Math.floor(roll() * 12),
  need: momentAgo(-20 - Math.floor(roll() * 30)),
  rejection: state === '40' ? '同配置库存车可满足需求' : '',
}));

/** The fields that the service sends with every record, whatever is asked for. */
export const told = ({ id, number, dealer, by, asked, model, vin, state, reason, stamp }: Requested) => ({
  ID: id,
  DTSTAMP: stamp,
  VFINISHSTATE: state,
  VBILLNO: number,
  VDEALERNAME: dealer.name,
  VCREATENAME: by,
  DCREATE: asked,
  VPRODNAME: model.name,
  VVIN: vin,
  VREMARK: reason,
});
export const stale = '单据已被修改，请刷新后再处理';
/** Whether a decision is about an outdated record. Its stamp may come back with a blank instead of the T. */
export const isStale = ({ stamp }: Requested, sent: string) => String(sent).replace(' ', 'T') !== stamp;
