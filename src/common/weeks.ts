import { dayText, dFormat, format, getDateFormatYYYY_MM_DD, getDateFormatYYYYMMDD, getDaysOfMonth } from './dates';

/** Seven days from a Monday on. They belong to the month of that Monday, which counts its weeks from 1. */
export interface MonthWeek {
  week: number;
  /** Its Monday and its Sunday, "yyyy-MM-dd". */
  bWeek: string;
  eWeek: string;
}
interface ReportWeek extends MonthWeek {
  year: string;
  month: number;
}

// The report services and their screens write a day as "yyyyMMdd"; other texts are no day.
const read = (day: string | undefined) =>
  day?.length === 8 ? ([Number(day.slice(0, 4)), Number(day.slice(4, 6)) - 1, Number(day.slice(6))] as const) : null;
export const compactDay = (day: string) => day.replaceAll('-', '');

/** @outside Today, "yyyyMMdd" unless the long form is asked for. */
export const GetNewFormatDate = (form?: 'YYYY-MM-dd') => (form ? dayText() : getDateFormatYYYYMMDD(new Date()));
/** @outside The figure with two digits; "00" for none. */
export const pagging = (number = 0) => dFormat(number);
/** @outside Whether the first day is later than the second. */
export const compareDate = (day: string, other: string) => day > other;
/** @outside How many days a month has, the month counted from 1. */
export const mGetMaxDateInMonth = (year: number | string, month: number | string) =>
  pagging(getDaysOfMonth(Number(year), Number(month) - 1).getDate());

/** The day so many days later, "yyyy-MM-dd". */
export const addDate = (day: string, days: number) => {
  const date = read(day);
  return date ? dayText(days, new Date(...date)) : '';
};
/** The same day so many months later, or that month's last. */
export function addMonth(day: string, months: number): string {
  const date = read(day);
  if (!date) return '';
  const [year, month, dayOfMonth] = date;
  const last = getDaysOfMonth(year, month + months);
  last.setDate(Math.min(dayOfMonth, last.getDate()));
  return getDateFormatYYYY_MM_DD(last);
}

/**
 * @outside Which week of the calendar a date lies in, and how many days the month's first week takes from the month
 * before.
 */
export function getNWeekFromDate(date: Date): { BeginAddDay: number; monthweek: number } {
  const BeginAddDay = (new Date(date.getFullYear(), date.getMonth()).getDay() + 6) % 7;
  return { BeginAddDay, monthweek: Math.ceil((BeginAddDay + date.getDate()) / 7) };
}

/** The week that a day lies in; an empty record when it is no day. */
export function getNWeekByStr(day: string): Partial<ReportWeek> {
  const date = read(day);
  if (!date) return {};
  const monday = new Date(...date);
  monday.setDate(monday.getDate() - ((monday.getDay() + 6) % 7));
  return {
    year: format(monday, 'yyyy'),
    month: monday.getMonth() + 1,
    week: Math.ceil(monday.getDate() / 7),
    bWeek: dayText(0, monday),
    eWeek: dayText(6, monday),
  };
}

/** The weeks of a day's month, the last one first. */
export function getWeeksBystr(day: string): MonthWeek[] {
  const date = read(day);
  if (!date) return [];
  const { week = 0, bWeek = '' } = getNWeekByStr(format(getDaysOfMonth(date[0], date[1]), 'yyyyMMdd'));
  const monday = compactDay(bWeek);
  return Array.from({ length: week }, (_, back) => ({
    week: week - back,
    bWeek: addDate(monday, -7 * back),
    eWeek: addDate(monday, 6 - 7 * back),
  }));
}

/**
 * @outside The week so many weeks from the one that begins on this Monday, meant for steps of one. Any step past the
 * month's last week leads to the next month's first. Backwards, the last week of the month before is as far as it goes.
 */
export function addWeek(monday: string, weeks: number): Partial<MonthWeek> {
  const { week } = getNWeekByStr(monday);
  if (!week) return {};
  const month = getWeeksBystr(monday);
  const wanted = week + weeks;
  const beside = (months: number) => getWeeksBystr(compactDay(addMonth(monday, months)));
  if (wanted === 0) return beside(-1)[0]!;
  if (wanted > month.length) return beside(1).at(-1)!;
  return month.find((one) => one.week === wanted) ?? {};
}

/** "05月第4周" */
export const weekLabel = ({ month = 0, week = 0 }: Partial<ReportWeek>) => `${pagging(month)}月第${week}周`;
