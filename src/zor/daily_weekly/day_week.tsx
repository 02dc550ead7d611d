import { signal } from '@preact/signals';
import { DateBar } from '../../common/ui/date_rows';
import { type TabOf, Tabs } from '../../common/ui/pieces';
import { tabHost } from '../../common/ui/tab_host';
import type { ParamsOf, ScreenId } from '../../common/windows';

export type Unit = 'day' | 'week';
interface DayWeek<S extends ScreenId> {
  /** The window for the days, and the one for the weeks. */
  screens: Record<Unit, S>;
  /** The day that both windows begin with. */
  start: string;
  params: (date: string) => ParamsOf<S>;
  /** The user chose a tab that had been open before. */
  onReturn?: () => unknown;
  /** The user went to another day or week: picked it, or took a step. */
  onDate: (picked: boolean) => unknown;
  /** Replaces the date bar's own picker; the chosen date has to be given to `take`. */
  pick?: (unit: Unit, date: string) => unknown;
}
/** Two windows in one screen: something of a day, and something of a week. Each keeps its own date. */
export function dayWeekHost<S extends ScreenId>({ screens, start, params, onReturn, onDate, pick }: DayWeek<S>) {
  /** A week is given by any of its days. */
  const dates = { day: signal(start), week: signal(start) };
  const child = (key: Unit) => ({ screen: screens[key], params: () => params(dates[key].peek()) });
  // `never`: TypeScript can't see that each screen gets its own parameters.
  const tabs = tabHost<Unit>({ children: { day: child('day'), week: child('week') } as never, onReturn });
  const unit = (): Unit => tabs.active.value || 'day';

  return {
    tabs,
    unit,
    date: () => dates[unit()].peek(),
    take(date: string) {
      dates[unit()].value = date;
      onDate(true);
    },
    Tabs: ({ names }: { names: Record<Unit, TabOf<Unit>['name']> }) => (
      <Tabs
        again
        active={unit()}
        onChoose={tabs.show}
        tabs={[
          { key: 'day', name: names.day },
          { key: 'week', name: names.week },
        ]}
      />
    ),
    Bar: () => {
      const now = unit();
      const onTap = pick && (() => pick(now, dates[now].peek()));
      return <DateBar key={now} unit={now} value={dates[now]} onChange={onDate} onTap={onTap} />;
    },
  };
}
