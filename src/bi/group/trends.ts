import { type Figure, missing } from '../../common/charts/numbers';
import type { Range } from '../../common/charts/panel';
import { dayTrend, trend } from '../../common/charts/pictures';
import { format } from '../../common/dates';
import type { Blocks } from './services';

/** A day, a month, or a part of the year. What its figures are depends on the list. */
export interface Point {
  name?: string;
  value?: Figure;
  value2?: Figure;
  value3?: Figure;
  type?: string;
  title?: string;
}
type List = keyof NonNullable<Blocks[keyof Blocks]>;
/** A list of a block, empty when it is not to be had. */
export function pointsOf(data: Blocks | undefined, block: keyof Blocks, list: List = 'echart'): Point[] {
  const points = data?.[block]?.[list];
  return Array.isArray(points) ? points : [];
}
/** Whether any of a block's figures is there and not 0; else it says nothing. */
export const tells = (...figures: Figure[]) => figures.some((figure) => !missing(figure) && String(figure) !== '0');

export const namesOf = (points: readonly Point[]) => points.map(({ name }) => name ?? '');
const valuesOf = (points: readonly Point[], field: 'value' | 'value2' | 'value3') =>
  points.map(({ [field]: figure }) => figure);

/** How far the days go back. */
export const daysBack = { week: 7, month: 30 };
/** The names of so many days, up to this one, "yyyyMMdd": what a trend shows when it has no figures. */
export const lastDays = (day: string, count: number) =>
  Array.from({ length: count }, (_, at) => {
    const [year, month, date] = [day.slice(0, 4), day.slice(4, 6), day.slice(6)].map(Number) as [
      number,
      number,
      number,
    ];
    return format(new Date(year, month - 1, date - count + 1 + at), 'M月d');
  });
/** Each day beside the same one of the month before. Without figures, the days stand there alone. */
export function lineDays(data: Blocks, range: Range, day: string, count = daysBack[range]) {
  const found = pointsOf(data, range === 'week' ? 'Day_Week_Echart' : 'Day_Month_Echart');
  const days = found.length ? found : lastDays(day, count).map((name): Point => ({ name }));
  return [
    ...dayTrend({ names: namesOf(days), now: valuesOf(days, 'value'), before: valuesOf(days, 'value2') }),
    { yAxis: { axisLabel: { show: false } } },
    // The last of many days has no room beside it.
    range === 'month' ? { xAxis: { axisLabel: { alignMaxLabel: 'right' } } } : {},
  ];
}

const noMonths = Array.from(
  { length: 12 },
  (_, at): Point => ({ name: `${at + 1}月`, value: 0, value2: 0, value3: 0 }),
);
/** Each month beside the same one of last year. */
export function monthBars(found: Point[], thisYear = '当年') {
  const months = found.length ? found : noMonths;
  return [
    ...trend({
      names: namesOf(months),
      series: { [thisYear]: valuesOf(months, 'value'), 去年同期: valuesOf(months, 'value2') },
      line: { 同比: valuesOf(months, 'value3') },
    }),
    { yAxis: { axisLabel: { fontSize: 11, margin: 4 } } },
  ];
}
