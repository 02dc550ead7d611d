import { type Signal, signal } from '@preact/signals';
import { colourOf } from '../../common/charts/colours';
import { type Chart, ChartPanel } from '../../common/charts/panel';
import { type Answer, call } from '../../common/requests';
import { wholeList } from '../../common/ui/list';
import { Card, hideColon, Entry as ListEntry, Segments, Tabs } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { vehicleKinds } from '../car_check/kinds';
import { Fact } from '../car_check/vehicle';
import type { OfficeChoice } from '../reference';
import type { CountedTotal, CountRow } from './services';

/** How many vehicles the stock checks have counted, from all offices down to the single vehicle. */

/** The grey ring that is shown when there is nothing to count. */
const track = {
  name: '',
  value: 1,
  itemStyle: { color: '#e7ebf0' },
  label: { show: false },
  labelLine: { show: false },
};
/** The colours for states. Slices for kinds of vehicles have none here, so they take the chart's colours. */
const states: Record<string, string> = { 正常: '#4cc3bd', 异常: '#cf3a33' };
const sliceOf = ({ name = '', value }: { name?: string; value?: string }) => ({
  name,
  value,
  itemStyle: { color: states[name] },
});
const ringOf = ({ name = '', value = '', list = [] }: CountedTotal): Chart => [
  {
    color: [0, 1, 2, 3, 4].map(colourOf),
    title: {
      text: name,
      subtext: value,
      left: 'center',
      top: 'middle',
      itemGap: 8,
      textStyle: { fontSize: 12, fontWeight: 400, color: '#5a6776' },
      subtextStyle: { fontSize: 22, fontWeight: 600, color: '#16202b' },
    },
    series: {
      type: 'pie',
      radius: ['55%', '70%'],
      startAngle: 275,
      minAngle: 5,
      emphasis: { scale: false },
      silent: true,
      label: { formatter: '{b}\n{c}', distanceToLabelLine: 3, color: '#16202b', fontSize: 11, lineHeight: 15 },
      labelLine: { length: 12, length2: 0 },
      // In reverse order the slices go counterclockwise, with the first one at the right.
      data: list.length ? list.map(sliceOf).reverse() : [track],
    },
  },
];
const makeRing = () => signal<Chart>('waiting');
type Ring = ReturnType<typeof makeRing>;
export const RingCard = ({ ring }: { ring: Ring }) => (
  <Card>
    <ChartPanel chart={ring} label="盘点车辆数量" height={210} />
  </Card>
);

/**
 * The totals of an office, a dealer, or all. The ring always shows all kinds of vehicles.
 *
 * @outside `none` stands for an empty total: "0" for a single dealer, elsewhere nothing.
 */
export function makeTotals(whose: () => { oType: string; oTypeId: string }, none = '') {
  const ring = makeRing();
  let question = 0;
  async function ask(): Promise<void> {
    const own = ++question;
    ring.value = 'waiting';
    const answer = await call('/CarCheckCount/getCarContAndLIst', { ...whose(), roleType: '' });
    if (own !== question) return;
    if (!answer.ok) {
      ring.value = { failed: answer.text, onRetry: ask };
      return;
    }
    const { value, list } = answer.reply.datalist1?.[0] ?? {};
    ring.value = ringOf({ name: '车辆总数', value: value || none, list });
  }
  return { ring, ask };
}

interface CountedReply<Row> {
  data?: { carCount?: CountedTotal };
  datalist?: Row[];
}
/** A list of warehouses or of their vehicles: its reply brings the total for the ring too. */
export function makeCounted<Row>(ask: () => Promise<Answer<CountedReply<Row>>>) {
  const ring = makeRing();
  const list = wholeList({
    async fetch() {
      const answer = await ask();
      // A ring that is already on the screen stays.
      if (!answer.ok && !Array.isArray(ring.peek()))
        ring.value = { failed: answer.text, onRetry: () => list.restart() };
      return answer;
    },
    read({ data, datalist }) {
      ring.value = ringOf(data?.carCount ?? {});
      return datalist;
    },
  });
  return { ring, list };
}

/** Monitored, supervised, bought-out vehicles; all. The `queryType` of `vehicleKinds` numbers them in another order. */
export type Category = '1' | '2' | '3' | '';
/** Requests want the category as a number, but "" for all vehicles. */
export const roleType = (category: Category) => category && Number(category);
export const CategoryTabs = ({ active, onChoose }: { active: Signal<Category>; onChoose: () => void }) => (
  <Tabs
    again
    active={active}
    onChoose={onChoose}
    tabs={[
      { key: '', name: '全部' },
      { key: '1', name: vehicleKinds['02'].name },
      { key: '2', name: vehicleKinds['05'].name },
      { key: '3', name: vehicleKinds['03'].name },
    ]}
  />
);

/** Which vehicles to look at: those that are not in order, those that are, or all. */
export type ExceptionFlag = '1' | '0' | '';
export const ExceptionChoice = ({ active, onChoose }: { active: Signal<ExceptionFlag>; onChoose: () => void }) => (
  <Segments
    active={active}
    onChoose={onChoose}
    tabs={[
      { key: '1', name: '异常' },
      { key: '0', name: '正常' },
      { key: '', name: '全部' },
    ]}
  />
);

/** The two families of statistics: whichever opens closes the other. */
const families = {
  dealers: 'zor/views/car_check_count/car_check_count',
  warehouses: 'zor/views/car_check_count/car_count_wh_list',
} as const;
export const FamilyChoice = ({ now }: { now: keyof typeof families }) => (
  <Segments
    active={now}
    onChoose={(chosen) => openEMPWindow(families[chosen], {}, { slide: 0 })}
    tabs={[
      { key: 'dealers', name: '经销商统计' },
      { key: 'warehouses', name: '改装库统计' },
    ]}
  />
);

export const Count = ({ name, row, onTap }: { name?: string; row: CountRow; onTap: () => void }) => (
  <ListEntry title={name} onTap={onTap}>
    <div class="facts">
      <Fact name="总数：">{row.NTOTAL}</Fact>
      <Fact name="正常：">{row.NNORMAL}</Fact>
      <span>
        {hideColon('异常：')} <b class={Number(row.NNOTNORMAL) ? 'is-bad' : ''}>{row.NNOTNORMAL}</b>
      </span>
      <Fact name="更新日期：">{row.DUPDATE}</Fact>
    </div>
  </ListEntry>
);

/** For the panel behind the filter button: the offices, then the dealers of the chosen one. */
export const levelsOf = (offices: readonly OfficeChoice[]) => (path: OfficeChoice[]) =>
  path.length ? (path[0]!.dealers ?? []) : offices;

export const openOffice = (sdcId = '', sdcName = '') =>
  openEMPWindow('zor/views/car_check_count/car_check_count_2', { sdcId, sdcName });
export const openDealer = (deaId = '', sdcId = '') =>
  openEMPWindow('zor/views/car_check_count/car_check_count_3', { deaId, sdcId });
