import type { PartRecord } from './services';
import type { MenuRecord } from './technical';

/** The ways in which a region can supply a missing part, and what to mind with each. */
export const routes = [
  {
    code: '01',
    text: '拆车维修',
    note: '当各区域资源内均无可用件时，优先采用拆车维修的途径。采用此决策时，请现场代表先联系好待拆车辆。',
  },
  { code: '02', text: '地产件授权', note: '当各区域资源内均无可用件，且无新车可拆时，可对授权服务站使用地产件维修。' },
  {
    code: '03',
    text: '自提取件',
    note: '跨区或异地自提取件会产生费用，区域现场代表需结合实际情况，判断需求是否合理。',
  },
];
/** The region does not supply the part. */
export const returned = '99';
export const routeText = (code: string | undefined) =>
  code === returned ? '退回此件' : (routes.find((route) => route.code === code)?.text ?? '未决策');

/** What the region has chosen for one part. */
export interface Decision {
  vSpaID: string;
  txtRemark: string;
  vRouteReality: string;
  /** @outside */
  statusDesc: string;
}
export interface Part extends PartRecord {
  /** The way in which the part is supplied is settled, or has just been chosen here. */
  decided: boolean;
}
const settled = ['20', '50'];
export const partOf = (part: PartRecord, state: string, decision?: Decision): Part =>
  decision
    ? { ...part, vRouteReality: decision.vRouteReality, vRemark: decision.txtRemark, decided: true }
    : { ...part, decided: settled.includes(state) };
/** The route that a part shows. Until it is decided, that is one chosen earlier, or else the proposed one. */
export const routeOf = ({ vRouteReality, vRouteIdeal, decided }: Part) =>
  decided ? vRouteReality : vRouteReality || vRouteIdeal;

export type PartsAction = 'cancel' | 'return' | 'object' | 'confirm';
/** What the station can do with a request in these states. In all others it can cancel the request. */
const stationActions: Record<string, PartsAction[]> = {
  '05': ['object'],
  20: ['object', 'confirm'],
  50: [],
  90: [],
};
/** What the viewer can do with a request. Who comes from the station head's menu item ("33") only reads it. */
export function partsActions(menu: MenuRecord, state: string, parts: readonly Part[]): PartsAction[] {
  if (menu.vSysMode === 'ZUV' && menu.vOprtType !== '33') return stationActions[state] ?? ['cancel'];
  if (!mayDecide(menu, state)) return [];
  return parts.length > 0 && parts.every(({ decided }) => decided) ? ['return', 'confirm'] : ['return'];
}
/** The region decides the parts of a new request. */
export const mayDecide = ({ vSysMode, vOprtType }: MenuRecord, state: string) =>
  vSysMode !== 'ZUV' && vOprtType !== '33' && state === '00';
