import './date_rows.css';
import { type Signal, useSignal } from '@preact/signals';
import { ChevronLeft, ChevronRight } from 'lucide-preact';
import { dayText } from '../dates';
import { addDate, addMonth, compactDay, getNWeekByStr, getWeeksBystr, weekLabel } from '../weeks';
import { type DateAsked, suiCalendar } from './calendar';
import type { Entry } from './entries';
import { pickOne } from './list_pop';
import { PickRow, type PickRowProps } from './pick_row';
import { IconButton } from './pieces';

type DateRowProps = PickRowProps<string> & Omit<DateAsked, 'value' | 'webview'>;
/** A row with a date; the calendar is titled like the row when not told otherwise. */
export const DateRow = ({ kind, title, min, max, clear, separator, ...row }: DateRowProps) => (
  <PickRow
    {...row}
    nameOf={(date) => date}
    pick={async (value) =>
      (await suiCalendar({ kind, title: title ?? row.label, min, max, clear, separator, value })) ?? undefined
    }
  />
);

const units = {
  day: { name: '天', title: '请选择日期' },
  week: { name: '周', title: '请选择周' },
  month: { name: '月', title: '请选择月份' },
};
interface DateBarProps {
  unit: keyof typeof units;
  /** A day or a month; for a week, any of its days. */
  value: Signal<string>;
  clear?: boolean;
  /** No date can be picked, but the arrows still work. */
  locked?: boolean;
  /** Opens the screen's own picker instead. */
  onTap?: () => unknown;
  /** The user went to another day, week or month: picked it, or took a step. */
  onChange?: (picked: boolean) => unknown;
}
/** One day, week or month at a time, with the ones before and after a tap away. */
export function DateBar({ unit, value, clear, locked, onTap, onChange }: DateBarProps) {
  const { name, title } = units[unit];
  /** The user has emptied the date, so the arrows do nothing. A bar that was empty from the start steps from today. */
  const cleared = useSignal(false);
  const closed = cleared.value && !value.value;
  const take = (text: string, picked = false) => {
    cleared.value = !text;
    value.value = text;
    onChange?.(picked);
  };
  const step = (by: number) => {
    // A month alone counts as its first day.
    const day = compactDay(value.peek() || dayText()).padEnd(8, '01');
    take(unit === 'month' ? addMonth(day, by).slice(0, 7) : addDate(day, unit === 'week' ? 7 * by : by));
  };
  const pick = async () => {
    const text =
      unit === 'week'
        ? await pickWeek(title, value.peek())
        : await suiCalendar({ kind: unit, title, clear, value: value.peek() });
    if (text !== null) take(text, true);
  };
  const shown = unit === 'week' && value.value ? weekLabel(getNWeekByStr(compactDay(value.value))) : value.value;
  return (
    <div class="date-bar">
      <IconButton icon={ChevronLeft} label={`前一${name}`} onTap={() => step(-1)} disabled={closed} />
      <button type="button" onClick={onTap ?? pick} disabled={locked}>
        {shown || <i>{title}</i>}
      </button>
      <IconButton icon={ChevronRight} label={`后一${name}`} onTap={() => step(1)} disabled={closed} />
    </div>
  );
}

/** The weeks of the month that a day's week belongs to, by their Mondays; and which of them it is. */
export function weeksAround(day: string): { entries: Entry[]; code: string } {
  const { bWeek: code = '' } = getNWeekByStr(compactDay(day || dayText()));
  const entries = getWeeksBystr(compactDay(code))
    .reverse()
    .map(({ bWeek }) => ({ code: bWeek, text: weekLabel(getNWeekByStr(compactDay(bWeek))) }));
  return { entries, code };
}
async function pickWeek(title: string, day: string) {
  const { entries, code } = weeksAround(day);
  return (await pickOne({ title, entries, chosen: { code } }))?.code ?? null;
}
