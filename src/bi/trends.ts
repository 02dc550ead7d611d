import { signal } from '@preact/signals';
import type { Figure } from '../common/charts/numbers';
import type { Range } from '../common/charts/panel';
import { dayTrend, trend } from '../common/charts/pictures';

/** The product lines, by the codes of the service. */
export const lines = [
  { code: 'QY', name: '牵引' },
  { code: 'ZH', name: '载货' },
  { code: 'ZX', name: '自卸' },
  { code: 'ZY', name: '专用' },
] as const;

/** How far back the trends of days go. */
export const range = signal<Range>('week');

/** A day or a month of this year, with what stood in its place before. */
export interface Counted {
  /** "yyyy-MM-dd" */
  THISDAY?: string;
  THISCOUNT?: Figure;
  LASTCOUNT?: Figure;
}
/** "2024-04-05" as it stands under a bar: "04月05". */
export const dayName = ({ THISDAY }: Counted) =>
  String(THISDAY ?? '')
    .slice(-5)
    .replace('-', '月');
/** "202404" or "04": "04月". */
export const monthName = (month: unknown) => `${String(month ?? '').slice(-2)}月`;

export const days = (rows: readonly Counted[] = []) =>
  dayTrend({
    names: rows.map(dayName),
    now: rows.map(({ THISCOUNT }) => THISCOUNT),
    before: rows.map(({ LASTCOUNT }) => LASTCOUNT),
  });
/** Each month beside the same one of last year. */
export const months = <Row extends Counted>(
  rows: readonly Row[] = [],
  name: (row: Row) => string,
  change: (now: Figure, before: Figure) => Figure,
) =>
  trend({
    names: rows.map(name),
    series: { 当年: rows.map(({ THISCOUNT }) => THISCOUNT), 去年同期: rows.map(({ LASTCOUNT }) => LASTCOUNT) },
    line: { 同比: rows.map(({ THISCOUNT, LASTCOUNT }) => change(THISCOUNT, LASTCOUNT)) },
  });
