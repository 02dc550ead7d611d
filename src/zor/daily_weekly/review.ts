import { weeksAround } from '../../common/ui/date_rows';
import type { Picks } from '../../common/ui/pick_window';
import { compactDay, getNWeekByStr } from '../../common/weeks';
import { pickDay, pickFrom } from '../pickers';
import type { Unit } from './day_week';
import { weekNameOf } from './records';
import type { Report, ReviewRow } from './services';

/** Which reports are under review. */
export interface Selection {
  /** "yyyyMMdd", or a week by its name. */
  vymd: string;
  area: string;
  /** The week's Monday; empty for a day. */
  firstDay: string;
}
/** The windows below the review's head. They get the selection when they are opened, and again when it changes. */
export interface ReviewContract {
  params: { amountType: Selection };
  /** @outside The event spells the name in another way than the parameter. */
  events: { refreshPage: { amounmtType?: Selection } };
}
/** A report that was chosen from a list. */
export interface ChosenReport extends Selection {
  data: ReviewRow;
  type: Unit;
}
/** What the windows that show one report get. */
export interface ShownReport {
  /** The week's report; a day's is fetched by its own window. */
  detail_data: Report;
  NORGAN: string;
  /** "yyyyMMdd", or "07月第3周". @outside The window for a week reads neither this nor `NORGAN`. */
  vymd: string;
}
export interface ShownContract {
  params: { amountType: ShownReport };
  /** @outside The event spells the name in another way than the parameter. */
  events: { refreshPage: { amounmtType?: ShownReport } };
}

/** The selection for the day, or for the week that it lies in. */
export const selectionOf = (unit: Unit, day: string, area: string): Selection =>
  unit === 'day'
    ? { vymd: compactDay(day), area, firstDay: '' }
    : { vymd: weekNameOf(day), area, firstDay: getNWeekByStr(compactDay(day)).bWeek ?? '' };

/** Lets the user choose a day, or a week of the month, in a window that also covers the windows inside this one. */
export function pickPeriod(unit: Unit, day: string) {
  if (unit === 'day') return pickDay(day);
  const { entries, code } = weeksAround(day);
  return pickFrom('group_week', entries, code);
}
/** The events with which the window of `pickPeriod` answers. */
export type PeriodEvents = Pick<Picks, 'setAmountType' | 'setdate'>;
