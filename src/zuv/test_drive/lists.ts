import { type Signal, signal } from '@preact/signals';
import { phone } from '../../common/phone';
import { call } from '../../common/requests';
import { getUserInfo } from '../../common/settings';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { fields, fill, set } from './form';
import type { RouteSeen } from './route_view';

interface Car {
  iD: string;
  VLicenseTag: string;
  vProdMixName: string;
  vVin: string;
}
interface Route extends RouteSeen {
  vRoute: string;
}
interface Person {
  iD: string;
  vPersonName: string;
}

/** What can be chosen; missing until it has come. */
const cars = signal<(Car & Entry)[]>();
export const routes = signal<Route[]>();
const outlets = signal<Entry[]>();
const salesmen = signal<Entry[]>();
const specialists = signal<Entry[]>();

/** The user himself is proposed as salesman and specialist, until he chooses another outlet. */
let proposing = true;

async function list<T extends object>(path: string, data: object = {}) {
  const answer = await call<{ datalist: T[] | null }>(path, data);
  return answer.ok ? { rows: answer.reply.datalist ?? [], data: answer.reply.data } : undefined;
}

/** One after the other; the first that can't be had ends it, and a tap on its row tries again. */
export async function loadLists(): Promise<void> {
  const carList = await list<Car>('/TestDrive/GetTestDriveCarList');
  if (!carList) return;
  cars.value = entriesOf(carList.rows, 'iD', 'VLicenseTag');
  const routeList = await list<Route>('/TestDrive/GetDriveRouteList');
  if (!routeList) return;
  routes.value = routeList.rows;
  if (!fields.VRoute.peek()) fill({ VRoute: routeList.rows[0]?.vRoute ?? '' });
  const outletList = await list<{ iD: string; vBName: string }>('/SysCommon/GetNbidList', {
    nPersonID: getUserInfo().userid,
  });
  if (!outletList) return;
  outlets.value = entriesOf(outletList.rows, 'iD', 'vBName');
  const [first] = outlets.value;
  if (!fields.vBid.peek() && first) fill({ vBid: first.code, vBidName: first.text });
  await loadStaff();
}

/** The people of the chosen outlet. */
async function loadStaff(): Promise<void> {
  const nBid = fields.vBid.peek();
  if (!nBid) return;
  const { userid, username } = getUserInfo();
  const isHere = (people: Entry[]) => proposing && people.some(({ code }) => code === userid);
  const [sellers, drivers] = await Promise.all([
    list<Person>('/SysCommon/GetSalorList', { nBid }),
    list<Person>('/TestDrive/GetDriveManagerList', { nBid }),
  ]);
  if (nBid !== fields.vBid.peek()) return;
  if (sellers) {
    salesmen.value = entriesOf(sellers.rows, 'iD', 'vPersonName');
    if (!fields.vSalor.peek() && isHere(salesmen.value)) fill({ vSalor: userid, vSalorName: username });
  }
  if (drivers) {
    specialists.value = entriesOf(drivers.rows, 'iD', 'vPersonName');
    if (!fields.vR5Person.peek() && drivers.data?.isSOLICITATION && isHere(specialists.value))
      fill({ vR5Person: userid, vPersonName: username });
  }
}

export function chooseOutlet({ code, text }: Entry): void {
  if (code === fields.vBid.peek()) return;
  proposing = false;
  set({ vBid: code, vBidName: text, vSalor: '', vSalorName: '', vR5Person: '', vPersonName: '' });
  salesmen.value = specialists.value = undefined;
  loadStaff();
}

/** A list, asked for again when it did not come. */
const offer =
  <T>(entries: Signal<T[] | undefined>) =>
  async () => {
    if (!entries.peek()) await loadLists();
    return entries.peek();
  };
/** The same for people, who belong to an outlet. */
const offerStaff = (entries: Signal<Entry[] | undefined>) => async () => {
  if (fields.vBid.peek()) return offer(entries)();
  phone.dialogs.toast('网点不能为空，请重新选择！');
};
/** For the rows of the form. */
export const offered = {
  cars: offer(cars),
  outlets: offer(outlets),
  salesmen: offerStaff(salesmen),
  specialists: offerStaff(specialists),
};
