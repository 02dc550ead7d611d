import { color9, color14, color15 } from '../../common/charts/colours';
import { changes, type Figure, shown } from '../../common/charts/numbers';
import { ChartPanel, RangeSwitch } from '../../common/charts/panel';
import { bars, still, trend } from '../../common/charts/pictures';
import { Block, Pair, Sum } from '../board';
import { type Line, lines } from '../measures';
import { type Counted, dayOf, monthOf, monthTrend, range } from '../trends';
import type { Measured } from './measured';

interface Bar {
  TITLE: string;
  NPLANQTY?: Figure;
  VPX?: string;
}
/** Scheduling or pre-orders. */
export interface Plans {
  scheduling_monthRange?: Counted[];
  /** The year's. */
  scheduling_cuont?: { THISCOUNT?: Figure }[];
  scheduling_dayFor7?: Counted[];
  scheduling_dayFor30?: Counted[];
  scheduling_qy?: Bar[];
  scheduling_zh?: Bar[];
  scheduling_zx?: Bar[];
  scheduling_zy?: Bar[];
}

const year = '年累';
const rowsOf = (data: Plans | undefined, code: Line) =>
  data?.[`scheduling_${code.toLowerCase() as Lowercase<Line>}`] ?? [];
/** A line's bars, and its figure of the year, which comes among them. */
export const lineOf = (data: Plans | undefined, code: Line) => ({
  bars: rowsOf(data, code).filter(({ TITLE }) => TITLE !== year),
  year: lines.flatMap((line) => rowsOf(data, line.key)).find(({ TITLE, VPX }) => TITLE === year && VPX === code)
    ?.NPLANQTY,
});

/** The product lines, then the trends. */
export function planBlocks({ data, chart, dealers }: Measured<Plans>, name: () => string) {
  const dayChart = chart((data) => {
    const rows = (range.value === 'week' ? data.scheduling_dayFor7 : data.scheduling_dayFor30) ?? [];
    const names = rows.map(dayOf);
    const series = { [name()]: rows.map(({ THISCOUNT }) => THISCOUNT) };
    return range.value === 'week'
      ? bars({ names, series, colors: [color14] })
      : [...trend({ names, series, colors: [color15] }), { legend: { show: false }, grid: { top: 12 } }];
  });
  const monthChart = chart((data) => monthTrend(data.scheduling_monthRange, monthOf, changes.regionScheduling));
  const lineCharts = lines.map(({ key, name }) =>
    chart((data) => {
      const rows = lineOf(data, key).bars;
      const series = { [name]: rows.map(({ NPLANQTY }) => NPLANQTY) };
      return [...bars({ names: rows.map(({ TITLE }) => TITLE), series, colors: [color9] }), still];
    }),
  );
  return () => (
    <>
      <Block title={`${name()}-品系`} note={dealers}>
        <Pair>
          {lines.map(({ key, name }, at) => (
            <div key={key}>
              <h3 class="line-head">
                {name}
                <small>
                  年累计 <b>{shown(lineOf(data(), key).year)}</b>
                </small>
              </h3>
              <ChartPanel id={`chart${at}`} label={name} chart={lineCharts[at]!} height={132} />
            </div>
          ))}
        </Pair>
      </Block>
      <Block title={`${name()}-日趋势`} note={<RangeSwitch range={range} />}>
        <ChartPanel id="chart4" label={`${name()}日趋势`} chart={dayChart} />
      </Block>
      <Block title={`${name()}-月趋势`}>
        <Sum name="年累计">{data()?.scheduling_cuont?.[0]?.THISCOUNT}</Sum>
        <ChartPanel id="chart5" label={`${name()}月趋势`} chart={monthChart} />
      </Block>
    </>
  );
}
