import { color3, color5, color6, color9, color10 } from '../../common/charts/colours';
import { changes, type Figure } from '../../common/charts/numbers';
import type { Range } from '../../common/charts/panel';
import { bars, still, trend } from '../../common/charts/pictures';
import { dayOf, monthOf, monthTrend } from '../trends';
import { counted } from './detail';

type Rows = Record<string, Figure>[];

/** Seven dates side by side are wider than a small phone. */
const twoLines = (day: string) => day.replace('月', '月\n');

/** Seven days with their figures, thirty as thin bars. */
export function planDays(range: Range, week: Rows = [], month: Rows = []) {
  if (range === 'month')
    return [
      ...trend({
        names: month.map(dayOf),
        series: { 数量: month.map(({ THISCOUNT }) => THISCOUNT) },
        colors: [color10],
      }),
      { legend: { show: false }, grid: { top: 15 } },
    ];
  const series = { 数量: counted(week, 'THISCOUNT') };
  return [
    ...bars({ names: week.map(dayOf), series, colors: [color3] }),
    { xAxis: { axisLabel: { fontSize: 11, interval: 0, formatter: twoLines } }, grid: { bottom: 38 } },
  ];
}

/** This month's beside the next one's, by base or by product line. */
export const nextTo = (rows: Rows = [], name: string, count = 'THISCOUNT') =>
  bars({
    names: rows.map((row) => String(row[name] ?? '')),
    series: { 当月: counted(rows, count), 次月: counted(rows, 'LASTCOUNT') },
    colors: [color5, color6],
  });
export const planMonths = (rows: Rows = []) => monthTrend(rows, monthOf, changes.trend);

const whole = '年累';
/** The year's figure stands among the bars of a product line, and is none. */
export const planLine = (rows: Rows = []) => {
  const periods = rows.filter(({ TITLE }) => TITLE !== whole);
  return [
    ...bars({
      names: periods.map(({ TITLE }) => String(TITLE ?? '')),
      series: { 数量: counted(periods, 'NPLANQTY') },
      colors: [color9],
    }),
    still,
  ];
};
export const planLineYear = (rows: Rows = []) => rows.find(({ TITLE }) => TITLE === whole)?.NPLANQTY;
