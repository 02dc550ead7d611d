import './date_rows.css';
import { type Signal, useSignal } from '@preact/signals';
import { ChevronLeft, ChevronRight } from 'lucide-preact';
import { dayText } from '../dates';
import { addDate, addMonth, compactDay, getNWeekByStr, getWeeksBystr, weekLabel } from '../weeks';
import { type DateAsked, pickDate } from '../widgets/calendar';
import { IconButton, Row } from './pieces';
import { openSheet, SheetClose } from './sheet';

interface DateRowProps extends Omit<DateAsked, 'value'> {
  label: string;
  value: Signal<string>;
  required?: boolean;
  hint?: string;
  disabled?: boolean;
  onPick?: (text: string) => unknown;
}
/** A date in a form. */
export const DateRow = ({ label, value, required, hint, disabled, onPick, ...asked }: DateRowProps) => (
  <Row
    label={label}
    required={required}
    hint={hint}
    disabled={disabled}
    onTap={async () => {
      const text = await pickDate({ title: label, ...asked, value: value.peek() });
      if (text === null) return;
      value.value = text;
      onPick?.(text);
    }}
  >
    {value.value}
  </Row>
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
  max?: string;
  clear?: boolean;
  /** Opens the screen's own picker instead. */
  onTap?: () => unknown;
  /** The user went to another day, week or month. */
  onChange?: () => unknown;
}
/** One day, week or month at a time, with the ones before and after a tap away. */
export function DateBar({ unit, value, max, clear, onTap, onChange }: DateBarProps) {
  const { name, title } = units[unit];
  const cleared = useSignal(false);
  const closed = cleared.value && !value.value;
  const take = (text: string) => {
    cleared.value = !text;
    value.value = text;
    onChange?.();
  };
  const step = (by: number) => {
    const day = compactDay(value.peek() || dayText()).padEnd(8, '01');
    take(unit === 'month' ? addMonth(day, by).slice(0, 7) : addDate(day, unit === 'week' ? 7 * by : by));
  };
  const pick = async () => {
    const text =
      unit === 'week'
        ? await pickWeek(value.peek())
        : await pickDate({ kind: unit, title, max, clear, value: value.peek() });
    if (text !== null) take(text);
  };
  const shown = unit === 'week' && value.value ? weekLabel(getNWeekByStr(compactDay(value.value))) : value.value;
  return (
    <div class="date-bar">
      <IconButton icon={ChevronLeft} label={`前一${name}`} onTap={() => step(-1)} disabled={closed} />
      <button type="button" onClick={onTap ?? pick}>
        {shown || <i>{title}</i>}
      </button>
      <IconButton icon={ChevronRight} label={`后一${name}`} onTap={() => step(1)} disabled={closed} />
    </div>
  );
}

/** The weeks of the month that a day's week belongs to. The answer is a Monday. */
const pickWeek = (day: string) =>
  new Promise<string | null>((done) => {
    const { bWeek = '' } = getNWeekByStr(compactDay(day || dayText()));
    openSheet(
      (close) => (
        <>
          {getWeeksBystr(compactDay(bWeek))
            .reverse()
            .map((week) => (
              <Row
                key={week.week}
                label={weekLabel(getNWeekByStr(compactDay(week.bWeek)))}
                onTap={() => {
                  done(week.bWeek);
                  close();
                }}
              >
                {`${week.bWeek.slice(5)} 至 ${week.eWeek.slice(5)}`}
              </Row>
            ))}
          <SheetClose onTap={close} />
        </>
      ),
      () => done(null),
    );
  });
