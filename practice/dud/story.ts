import { servicePaths } from '../../src/common/build_settings';
import { format } from '../../src/common/dates';
import { BillState, ServiceType } from '../../src/crm/repairbill/bill';
import { limits } from '../crm/bills';
import { type Bill, bills, billsElsewhere, hour, late, newBill } from '../crm/story';
import { dealers, type Person, people } from '../world';

/**
 * What the service-support service remembers: the stations of the network, its events, and the requests for help with
 * them. An event is a repair bill that stays too long in one phase; it ends when the bill moves on.
 */

interface Region {
  id: string;
  name: string;
}
export const regions: Region[] = [
  { id: 'R1', name: '山东大区' },
  { id: 'R2', name: '河北大区' },
  { id: 'R3', name: '中原大区' },
];
interface Station {
  /** The id of the dealer whose station it is. */
  id: string;
  name: string;
  region: Region;
}
export const stations: Station[] = (
  [
    ['济南泉城', 0],
    ['青岛海川', 0],
    ['临沂蒙山', 0],
    ['石家庄燕赵', 1],
    ['唐山港城', 1],
    ['郑州中原', 2],
    ['徐州淮海', 2],
  ] as const
).map(([name, region], at) => ({ id: dealers[at]!.id, name: `${name}服务站`, region: regions[region]! }));
const home = stations[0]!;

/** Where a user belongs: head office "01", a region "02", a station "03". */
type Org = '01' | '02' | '03';
export interface Member {
  id: string;
  person: Person;
  org: Org;
  /** A region's or a station's id; the head office's is "1". */
  company: string;
}
const regionStaff: Record<string, Region> = { 602: regions[0]! };
export const members: Member[] = people.map((person) => {
  const region = regionStaff[person.id];
  const org = region ? '02' : person.kind === 'maker' ? '01' : '03';
  return { id: `7${person.id}`, person, org, company: region?.id ?? person.dealer?.id ?? '1' };
});
export const memberOf = (id?: string) => members.find((member) => member.id === String(id));

interface Kind {
  id: string;
  code: string;
  name: string;
  measure: string;
  /** What ends an event of this kind, in words. */
  clears: string;
  phases: BillState[];
}
/** The network's time standards, each for some phases of a repair bill. */
export const kinds: Kind[] = [
  {
    id: '11',
    code: 'SVC01',
    name: '受理超时',
    measure: '受理时长',
    clears: '服务站受理报修单',
    phases: [BillState.reported],
  },
  {
    id: '12',
    code: 'SVC02',
    name: '接待超时',
    measure: '接待时长',
    clears: '鉴定员受理',
    phases: [BillState.accepted, BillState.arrived],
  },
  {
    id: '13',
    code: 'SVC05',
    name: '诊断超时',
    measure: '诊断时长',
    clears: '开始维修',
    phases: [BillState.appraised, BillState.rescueArrived],
  },
  {
    id: '14',
    code: 'SVC03',
    name: '救援在途超时',
    measure: '外出时长',
    clears: '救援人员到达现场',
    phases: [BillState.rescueDeparted],
  },
  {
    id: '15',
    code: 'SVC04',
    name: '维修超时',
    measure: '维修时长',
    clears: '维修完成',
    phases: [BillState.repairing, BillState.photographed],
  },
];

/** Something said or done about an event or a request. */
export interface Note {
  at: Date;
  what: string;
  by: string;
  text: string;
}
/** A moment as the screens show it. */
export const shown = (at: Date) => format(at, 'yyyy-MM-dd hh:mm');
export const stepOf = ({ at, what, by, text }: Note) => ({
  vNodeName: what,
  dNodeTime: shown(at),
  vOperator: by,
  vContent: text,
});
export const fileAddress = (id: string) => `${servicePaths.dud}/sup/app/DownloadFile?nId=${id}`;

export interface Event {
  id: string;
  kind: Kind;
  station: Station;
  bill: Bill;
  phase: BillState;
  /** When the bill came into the phase, and when the phase became too long. */
  since: Date;
  begun: Date;
  /** When it should be solved, as somebody who was asked for help has answered; empty until then. */
  expected: string;
  notes: Note[];
  /** Members who follow it. */
  followers: Set<string>;
}
/** A request for help with an event, and what became of it. */
export interface Assist {
  id: string;
  event: Event;
  org: Org;
  company: string;
  state: 'waiting' | 'received' | 'answered' | 'rejected';
  followers: Set<string>;
}

// Three bills of the practice station that have been in their phase for too long.
bills.push(
  late(newBill(ServiceType.rescue, BillState.appraised), 5),
  late(newBill(ServiceType.station, BillState.photographed), 34),
  late(newBill(ServiceType.station, BillState.arrived), 1.5),
);

const stationOf = new Map<Bill, Station>();
const phases: BillState[] = [
  BillState.reported,
  BillState.arrived,
  BillState.appraised,
  BillState.photographed,
  BillState.repairing,
  BillState.accepted,
];
for (const [at, station] of stations.slice(1).entries())
  for (const step of [0, 1, 2]) {
    const type = at % 2 === step % 2 ? ServiceType.station : ServiceType.rescue;
    const phase = phases[(at + step * 2) % phases.length]!;
    // A truck that is rescued on the road is never received at the station, so its bill can't be in the phase `arrived`.
    const state = type === ServiceType.rescue && phase === BillState.arrived ? BillState.rescueArrived : phase;
    const bill = newBill(type, state, { address: station.name });
    billsElsewhere.push(late(bill, limits[state]! + at / 2 + step));
    stationOf.set(bill, station);
  }

const raised: Event[] = [];
let nextEvent = 52001;
/** All events so far, the newest first. Each call first adds those of the bills that have become late meanwhile. */
export function events(): Event[] {
  for (const bill of [...bills, ...billsElsewhere]) {
    const kind = kinds.find((one) => one.phases.includes(bill.state));
    const since = bill.course.at(-1)!.at;
    const begun = new Date(since.getTime() + (limits[bill.state] ?? 0) * hour);
    const known = raised.some((event) => event.bill === bill && event.phase === bill.state);
    if (!kind || known || begun.getTime() > Date.now()) continue;
    raised.push({
      id: String(nextEvent++),
      kind,
      station: stationOf.get(bill) ?? home,
      bill,
      phase: bill.state,
      since,
      begun,
      expected: '',
      notes: [],
      followers: new Set(),
    });
  }
  return raised.toSorted((one, other) => other.begun.getTime() - one.begun.getTime());
}
/** When the bill left the phase, which ended the event; undefined while the event is open. */
export const clearedAt = ({ bill, phase, since }: Event): Date | undefined =>
  bill.course.find(({ state, at }) => state !== phase && at > since)?.at;
export const openEvents = () => events().filter((event) => !clearedAt(event));

/** Whether a member may see a station: the head office sees all, a region its own stations, a station itself. */
export const maySee = ({ org, company }: Member, { region, id }: Station) =>
  org === '01' || company === (org === '02' ? region.id : id);

export const note = (event: Event, member: Member, what: string, text = '') =>
  event.notes.push({ at: new Date(), what, by: member.person.name, text });

export const assists: Assist[] = [];
let nextAssist = 8801;
export function askForHelp(event: Event, org: Org, company: string, state: Assist['state'] = 'waiting'): void {
  assists.push({ id: String(nextAssist++), event, org, company, state, followers: new Set() });
}
export const isAskedOf = ({ org, company }: Member, assist: Assist) => assist.org === org && assist.company === company;

/** A user of a station, one of the head office and one of a region, who follow some events and requests. */
const users = ['7501', '7601', '7602'].map((id) => memberOf(id)!);
for (const [at, event] of openEvents().entries()) {
  if (at % 3 === 0) for (const user of users) if (maySee(user, event.station)) event.followers.add(user.id);
  if (event.station === home) {
    askForHelp(event, '03', home.id, at % 4 === 3 ? 'answered' : 'waiting');
    note(event, memberOf('7602')!, '区域督办', '请尽快联系客户，并说明延误原因');
  } else if (at % 2) askForHelp(event, '02', event.station.region.id);
  else askForHelp(event, '01', '1', at % 8 === 4 ? 'answered' : 'waiting');
}
for (const assist of assists.filter((_, at) => at % 4 === 0))
  for (const user of users) if (isAskedOf(user, assist)) assist.followers.add(user.id);
