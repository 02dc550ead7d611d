/** What the phone's native part found out about a vehicle's on-board diagnosis. */
export interface DetectionInfo {
  /** 0: a vehicle in use; anything else is to be registered. */
  carType?: number | string;
  /** 0: diesel. */
  oilType?: number | string;
  vin?: string;
  vinChecked?: Flag;
  isOBDDiagnosticConnect?: Flag;
  /** Whether the fault indicator passed its check. */
  isOBDDctLight?: Flag;
  /** 1: the indicator reports an alarm, -1: none. */
  isOBDSystemDctLight?: number | string;
  isPassTestResult?: Flag;
  mileage?: string;
  userName?: string;
  itemCheckResultList?: Controller[];
}
export type Flag = boolean | number;
export interface FaultCode {
  code: string;
  content?: string;
}
export interface Controller {
  /** Fault codes by their kind, a capital letter. */
  dtcInfoMap?: Record<string, FaultCode[] | null>;
  readyStateList?: ReadinessItem[];
  /** Calibration: its identification and its verification number. */
  ecu?: { ecuCallId?: string; ecuCVN?: string };
}
export interface ReadinessItem {
  code: string;
  name?: string;
  value: string;
  /** What each value means. */
  content?: { value: string; content: string }[];
}
/** Whether it is supported, and whether it is ready, each by a number: 1 is no, 2 is yes, 0 is not said. */
interface Monitor {
  code: string;
  name: string;
  isSupport: number;
  isReady: number;
}
export interface CheckedController extends Pick<Controller, 'ecu'> {
  dtcInfoList: FaultCode[];
  foreverdtcList: FaultCode[];
  /** The monitors that the vehicle supports and has not completed. */
  readyStateList: Monitor[];
}

/** The kinds of fault codes that are permanent. */
const permanentKinds = ['J', 'O'];
/** What the items say about a monitor. An item with any other text is left out. */
const states = new Map<string, Partial<Monitor>>([
  ['不支持', { isSupport: 1 }],
  ['支持', { isSupport: 2 }],
  ['未就绪', { isReady: 1 }],
  ['已就绪', { isReady: 2 }],
]);

/** Each monitor comes as two items, in either order: one says whether it is supported, one whether it is ready. */
function unfinished(items: ReadinessItem[]): Monitor[] {
  const monitors = new Map<string, Monitor>();
  for (const { code, name = '', value, content } of items) {
    const text = content?.find((choice) => choice.value === value)?.content.replace(/\s/g, '') ?? '';
    const state = states.get(text);
    if (!state) continue;
    const { isSupport = 0, isReady = 0 } = state;
    const known = monitors.get(code);
    if (!known) monitors.set(code, { code, name, isSupport, isReady });
    else if (known.isSupport) known.isReady = isReady;
    else known.isSupport = isSupport;
  }
  const open = [...monitors.values()].filter(({ isSupport, isReady }) => isSupport === 2 && isReady === 1);
  // An item that tells about the support has the word "supported" in its name.
  return open.map((monitor) => ({ ...monitor, name: (monitor.name || monitor.code).replace('supported', '') }));
}

/** Sorts what a control unit reported. */
export function InitLoadPreDetection({ dtcInfoMap, readyStateList, ...controller }: Controller): CheckedController {
  const codes = (isWanted: (kind: string) => boolean) =>
    Object.entries(dtcInfoMap ?? {}).flatMap(([kind, list]) => (isWanted(kind) ? (list ?? []) : []));
  return {
    ...controller,
    dtcInfoList: codes((kind) => !permanentKinds.includes(kind)),
    foreverdtcList: codes((kind) => permanentKinds.includes(kind)),
    readyStateList: unfinished(readyStateList ?? []),
  };
}
