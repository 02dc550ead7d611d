import './date_rows.css';
import { type Signal, signal, useSignal } from '@preact/signals';
import { CalendarDays, ChevronLeft, ChevronRight } from 'lucide-preact';
import { firstFailure } from '../checks';
import { dayText, parseDate } from '../dates';
import { phone } from '../phone';
import { addDate, addMonth, compactDay, getNWeekByStr, getWeeksBystr, weekLabel } from '../weeks';
import { type DateAsked, pickDate } from '../widgets/calendar';
import { tellUser } from './message_box';
import { Icon, IconButton, Row } from './pieces';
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

type Side = 'begin' | 'end';
interface Limit {
  /** How many days, or months, may lie between the two dates. */
  most?: number;
  /** What a toast says when they are the wrong way round, and when they lie too far apart. */
  order?: string;
  span?: string;
}
interface RangeAsked {
  start: [begin: string, end: string];
  kind?: 'day' | 'month';
  max?: string;
  /** A picked date that breaks this is not taken. Without it, every date is. */
  pick?: Limit & { only?: Side };
  /** What `fits` asks for. */
  search?: Limit;
  onPick?: (side: Side) => unknown;
}
export type DateRangeState = ReturnType<typeof makeDateRange>;

/** The period that a screen queries, with the rules it has to keep. `DateRange` shows it. */
export function makeDateRange({ start, kind = 'day', max, pick, search = {}, onPick }: RangeAsked) {
  const range = { begin: signal(start[0]), end: signal(start[1]) };
  const isTurned = (begin: string, end: string) => Boolean(begin && end) && begin > end;
  const isLong = (begin: string, end: string, most = Number.POSITIVE_INFINITY) => spanOf(begin, end, kind) > most;

  async function choose(side: Side) {
    const title = side === 'begin' ? '请选择起始日期' : '请选择结束日期';
    const picked = await pickDate({ kind, title, max, value: range[side].peek() });
    if (!picked) return;
    const begin = side === 'begin' ? picked : range.begin.peek();
    const end = side === 'end' ? picked : range.end.peek();
    if (pick && (pick.only ?? side) === side) {
      if (isTurned(begin, end)) {
        if (pick.order) return phone.dialogs.toast(pick.order);
        return tellUser(side === 'begin' ? '起始日期应小于结束日期' : '结束日期应大于起始日期');
      }
      if (isLong(begin, end, pick.most)) return phone.dialogs.toast(pick.span ?? `查询日期不能超过${pick.most}天！`);
    }
    range[side].value = picked;
    onPick?.(side);
  }
  /** To be asked before a query; says itself why not. */
  function fits(): boolean {
    const [begin, end] = [range.begin.peek(), range.end.peek()];
    const failure = firstFailure([
      [isTurned(begin, end), search.order ?? '起始日期不可大于结束日期！'],
      [isLong(begin, end, search.most), search.span ?? `只能查询${search.most}天内的数据！`],
    ]);
    if (failure) phone.dialogs.toast(failure);
    return !failure;
  }
  return { ...range, choose, fits };
}
function spanOf(begin: string, end: string, kind: 'day' | 'month'): number {
  const [from, to] = [parseDate(begin), parseDate(end)];
  if (!from || !to) return 0;
  return kind === 'month'
    ? (to.getFullYear() - from.getFullYear()) * 12 + to.getMonth() - from.getMonth()
    : Math.round((to.getTime() - from.getTime()) / 86_400_000);
}

export const DateRange = ({ of: range }: { of: DateRangeState }) => (
  <div class="date-range">
    <Icon icon={CalendarDays} small />
    <button type="button" aria-label="起始日期" onClick={() => range.choose('begin')}>
      {range.begin.value || <i>起始日期</i>}
    </button>
    <span>至</span>
    <button type="button" aria-label="结束日期" onClick={() => range.choose('end')}>
      {range.end.value || <i>结束日期</i>}
    </button>
  </div>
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

/** The weeks of the shown week's month; the answer is a Monday. */
const pickWeek = (day: string) =>
  new Promise<string | null>((done) => {
    const { bWeek = dayText() } = getNWeekByStr(compactDay(day || dayText()));
    let answer: string | null = null;
    openSheet(
      (close) => (
        <>
          <ul class="sui-poppicker-list">
            {getWeeksBystr(compactDay(bWeek))
              .reverse()
              .map((week) => (
                <li key={week.week}>
                  <button
                    type="button"
                    class={`sui-poppicker-item ${week.bWeek === bWeek ? 'is-active' : ''}`}
                    onClick={() => {
                      answer = week.bWeek;
                      close();
                    }}
                  >
                    {weekLabel(getNWeekByStr(compactDay(week.bWeek)))}
                    <small>{`${week.bWeek.slice(5)} 至 ${week.eWeek.slice(5)}`}</small>
                  </button>
                </li>
              ))}
          </ul>
          <SheetClose onTap={close} />
        </>
      ),
      () => done(answer),
    );
  });
