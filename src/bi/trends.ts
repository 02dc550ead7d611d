import { signal } from '@preact/signals';
import type { Figure } from '../common/charts/numbers';
import type { Range } from '../common/charts/panel';
import { dayTrend, trend } from '../common/charts/pictures';

/** How far back the trends of days go. */
export const range = signal<Range>('week');

/** A day or a month, with what stood in its place before. */
export interface Counted {
  /** "yyyy-MM-dd" */
  THISDAY?: Figure;
  /** Ends with the month's number, as a rule. */
  THISMONTH?: Figure;
  THISCOUNT?: Figure;
  LASTCOUNT?: Figure;
}
export const monthOf = ({ THISMONTH }: Counted) => `${String(THISMONTH ?? '').slice(-2)}月`;
/** "2024-04-05" as it stands under a bar: "04月05". */
export const dayOf = ({ THISDAY }: Counted) =>
  String(THISDAY ?? '')
    .slice(-5)
    .replace('-', '月');

/** Each day beside the same one of the month before. */
export const dayPairs = (rows: readonly Counted[] = []) =>
  dayTrend({
    names: rows.map(dayOf),
    now: rows.map(({ THISCOUNT }) => THISCOUNT),
    before: rows.map(({ LASTCOUNT }) => LASTCOUNT),
  });
/** Each month beside the same one of last year. */
export const monthTrend = <Row extends Counted>(
  rows: readonly Row[] = [],
  name: (row: Row) => string,
  change: (now: Figure, before: Figure, row: Row) => Figure,
) =>
  trend({
    names: rows.map(name),
    series: { 当年: rows.map((row) => row.THISCOUNT), 去年同期: rows.map((row) => row.LASTCOUNT) },
    line: { 同比: rows.map((row) => change(row.THISCOUNT, row.LASTCOUNT, row)) },
  });
