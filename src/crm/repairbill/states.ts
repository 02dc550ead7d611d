import { type BillRecord, BillState, MenuType, ServiceType } from './bill';

/**
 * A bill's way from state to state. What a step needs first lies in `acceptance.ts`, `papers.ts`, `rescue.ts` and
 * `photo_kinds.ts`; `work.ts` takes the step.
 */

const {
  reported,
  accepted,
  arrived,
  appraised,
  rescueDeparted,
  rescueArrived,
  repairing,
  photographed,
  complete,
  deleted,
  rated,
} = BillState;
const { station, rescue } = ServiceType;

/** Where a bill is, and the tab that it was opened from. */
interface Situation {
  state?: BillState;
  type?: ServiceType;
  menu?: MenuType;
}
/** The situations that a rule is for. What it leaves out may be anything; the first rule that fits counts. */
interface When {
  state?: BillState | BillState[];
  type?: ServiceType;
  menu?: MenuType;
}
const fits = ({ state, type, menu }: When, bill: Situation) =>
  (state === undefined || [state].flat().includes(bill.state!)) &&
  (type === undefined || bill.type === type) &&
  (menu === undefined || bill.menu === menu);

/** Which photos of papers are due. */
type Photos = Pick<BillRecord, 'vNeedAdtWTS' | 'vNeedLicensePic' | 'vNeedAppPic' | 'vNeedJSDPic'>;
const startText = ({ vNeedAdtWTS, vNeedLicensePic, vNeedAppPic }: Photos) => {
  if (vNeedAdtWTS === '1' && vNeedLicensePic === '1') return '行驶证拍照';
  if (vNeedAdtWTS === '1' && vNeedAppPic === '1') return '委托书拍照';
  return '维修开始';
};
const completeText = ({ vNeedJSDPic }: Photos) => (vNeedJSDPic === '1' ? '结算单拍照' : '维修完成');

/** The text of the bill's one button, and the state that it leads to. */
const buttons: [when: When, text: string | ((photos: Photos) => string), next?: BillState][] = [
  [{ state: reported }, '受理', accepted],
  [{ state: accepted, type: rescue }, '鉴定员受理', appraised],
  [{ state: accepted }, '到站确认', arrived],
  [{ state: arrived }, '鉴定员受理'],
  [{ state: appraised, menu: MenuType.handle }, '返回'],
  [{ state: appraised, menu: MenuType.rescue }, '救援出发', rescueDeparted],
  [{ state: rescueDeparted }, '救援到达', rescueArrived],
  [{ state: appraised, menu: MenuType.photos }, startText, repairing],
  [{ state: rescueArrived }, startText, repairing],
  [{ state: repairing }, '上传照片'],
  [{ state: photographed }, completeText, complete],
];
const buttonOf = (bill: Situation) => buttons.find(([when]) => fits(when, bill));
/** The state that the bill's one button leads to; undefined where this page leads nowhere. */
export const getStatusNew = (bill: Situation): BillState | undefined => buttonOf(bill)?.[2];
/** What the bill's one button says, for a bill that was opened to be worked on; undefined: there is no button. */
export function buttonText(bill: Situation, photos: Photos = {}): string | undefined {
  const text = buttonOf(bill)?.[1];
  return typeof text === 'function' ? text(photos) : text;
}

const phases: [When, string][] = [
  [{ state: reported }, '受理剩余时长'],
  [{ state: arrived, type: station }, '接待时长'],
  [{ state: accepted, type: rescue }, '接待时长'],
  [{ state: rescueDeparted, type: rescue }, '外出时长'],
  [{ state: appraised, type: station }, '诊断时长'],
  [{ state: rescueArrived, type: rescue }, '诊断时长'],
  [{ state: [repairing, photographed] }, '维修时长'],
];
/** The phase that the service has set a time for. */
export const phaseOf = (bill: Situation): string | undefined => phases.find(([when]) => fits(when, bill))?.[1];

export type TabKey = 'bill' | 'vehicle' | 'customer' | 'course' | 'photos' | 'rating' | 'route';
type Mode = 'work' | 'view' | 'stop';
const tabs: { key: TabKey; name: string; when?: (mode: Mode, bill: Situation) => boolean }[] = [
  { key: 'bill', name: '工单详情' },
  { key: 'vehicle', name: '产品信息', when: (mode) => mode === 'work' },
  { key: 'customer', name: '客户信息', when: (mode) => mode === 'work' },
  { key: 'course', name: '单据进程' },
  {
    key: 'photos',
    name: '报修照片',
    when: (_, bill) => fits({ state: [complete, repairing, photographed, deleted, rated] }, bill),
  },
  // @outside A bill in the state `rated` has no such tab.
  { key: 'rating', name: '用户评价', when: (mode, { state }) => mode !== 'work' && state === complete },
  {
    key: 'route',
    name: '救援路径',
    when: (_, bill) => fits({ type: rescue }, bill) && !fits({ state: [reported, accepted, arrived, appraised] }, bill),
  },
];
/** The sides of a bill that can be seen, in their order. */
export const tabsOf = (mode: Mode, bill: Situation) => tabs.filter(({ when }) => when?.(mode, bill) ?? true);
