/** @outside A page of samples: a business office's scheduling with made-up figures. */
import { computed, signal } from '@preact/signals';
import { color9 } from '../../../common/charts/colours';
import { changes } from '../../../common/charts/numbers';
import { RangeSwitch } from '../../../common/charts/panel';
import { screen } from '../../../common/screen';
import { chartsOf } from '../../all/detail';
import { Block, Board, Pair } from '../../board';
import { type Line, lines, type Measure, MeasureTabs } from '../../measures';
import { PlanLine, planDays } from '../../plans';
import { monthTrend, periodBars, range } from '../../trends';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/all/detail_area': object;
  }
}

/** The figures are the same under each tab. */
const tab = signal<Measure>('STD');

const madeUp = (count: number, size: number) =>
  Array.from({ length: count }, (_, at) => Math.round(size * (1.3 + Math.sin(at * 1.7))));
const days = madeUp(30, 12).map((THISCOUNT, at) => ({
  THISDAY: `2018-10-${String(at + 1).padStart(2, '0')}`,
  THISCOUNT,
}));
const before = madeUp(12, 300);
const months = before.map((LASTCOUNT, at) => ({ MM: at + 1, THISCOUNT: LASTCOUNT + 40 - at * 5, LASTCOUNT }));
const sum = (rows: readonly { THISCOUNT: number }[]) => rows.reduce((all, { THISCOUNT }) => all + THISCOUNT, 0);
const lineFigures: Record<Line, { 当日: number; 当月: number; 年累计: number }> = {
  QY: { 当日: 12, 当月: 186, 年累计: 1743 },
  ZH: { 当日: 7, 当月: 94, 年累计: 902 },
  ZX: { 当日: 4, 当月: 61, 年累计: 588 },
  ZY: { 当日: 2, 当月: 33, 年累计: 310 },
};

const lineCharts = lines.map(({ key }) => [key, signal(periodBars('数量', lineFigures[key], color9))]);
const Chart = chartsOf({
  days: computed(() => planDays(range.value, days.slice(0, 7), days)),
  months: signal(monthTrend(months, ({ MM }) => `${MM}月`, changes.trend)),
  ...Object.fromEntries(lineCharts),
});

document.title = '区域详情';
screen('bi/views/all/detail_area', {
  view: () => (
    <Board title="商代处" choices={[{ name: '当前年月', value: '2018-10' }]} top={<MeasureTabs active={tab} />}>
      <Block title="排产-品系">
        <Pair>
          {lines.map(({ key, name }) => (
            <PlanLine key={key} name={name} year={lineFigures[key].年累计}>
              <Chart name={key} label={name} height={130} />
            </PlanLine>
          ))}
        </Pair>
      </Block>
      <Block title="排产-日趋势" note={<RangeSwitch range={range} />}>
        <Chart name="days" label="排产日趋势" />
      </Block>
      <Block
        title="排产-月趋势"
        note={
          <>
            年累计: <b>{sum(months)}</b>
          </>
        }
      >
        <Chart name="months" label="排产月趋势" height={200} />
      </Block>
    </Board>
  ),
});
