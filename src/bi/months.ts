import { format, getDaysOfMonth } from '../common/dates';
import { phone } from '../common/phone';
import { fireOpener } from '../common/windows';

/** What the tab host opens each of its screens with. */
export interface TabParams {
  /** The month that all tabs are at, "yyyy-MM". */
  vCurYm: string;
  /** From where the user came: "ZOR" from the maker's side, "ZUV" from a dealer's. */
  vSysMode?: string;
}

export const thisMonth = () => format(new Date(), 'yyyy-MM');
/** "yyyyMMdd" */
export const today = () => format(new Date(), 'yyyyMMdd');
/** The month that this screen was opened for. */
export const startMonth = () => String(phone.windows.params.vCurYm || thisMonth());
const earlier = (one: string, other: string) => (one < other ? one : other);
/** Like `startMonth`, but never after this month: the phone's clock may have been put back. */
export const begunMonth = () => earlier(startMonth(), thisMonth());
/** "2026-05" as the services want it: "202605". */
export const ymOf = (month: string) => month.replace('-', '');
/** The day that stands for a month where a day is asked for, "yyyyMMdd": its last one, or today while it runs. */
export function queryDay(month: string): string {
  if (month >= thisMonth()) return today();
  const [year, number] = month.split('-').map(Number);
  return format(getDaysOfMonth(year!, number! - 1), 'yyyyMMdd');
}
/**
 * The day up to which the page of the product lines counts when it opens in another month: the same day of that month
 * as today's, or the last one of a shorter month.
 */
export function openingDay(month: string): string {
  const last = queryDay(month);
  return earlier(last.slice(0, 6) + today().slice(6), last);
}

/** Tells the tab host, which opens the other tabs anew for this month. */
export const reportMonth = (vCurYm: string) => fireOpener('getCurYm', { vCurYm });
