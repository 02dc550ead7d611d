import type { LineQuestion } from './scopes';
import { byDay, type Counted, inMonth, inYear, monthAfter, type Scope, yearTarget } from './story';

interface Point {
  name: string;
  value: number;
  value2: number | '';
  value3?: number | string;
}
/** In percent, with one decimal. */
const change = (now: number, before: number) => (before ? Math.round(((now - before) * 1000) / before) / 10 : '');
const dateOf = (day: string) => new Date(Number(day.slice(0, 4)), Number(day.slice(4, 6)) - 1, Number(day.slice(6, 8)));
const ymOf = (date: Date) => `${date.getFullYear()}${String(date.getMonth() + 1).padStart(2, '0')}`;

/** The days that end with this one, each beside the same one of the month before. */
function days(counted: Counted, day: string, count: number, scope: Scope): Point[] {
  const last = dateOf(day);
  return Array.from({ length: count }, (_, at) => {
    const date = new Date(last.getFullYear(), last.getMonth(), last.getDate() - count + 1 + at);
    const ym = ymOf(date);
    const on = (month: string) => byDay(counted, month, scope)[date.getDate() - 1];
    // There may have been no such day.
    const value2 = on(monthAfter(ym, -1)) ?? '';
    return { name: `${date.getMonth() + 1}月${date.getDate()}`, value: on(ym) ?? 0, value2 };
  });
}
/** The twelve months that end with this day's; the last one counts up to the day, and so does the one before it. */
const months = (counted: Counted, day: string, scope: Scope): Point[] =>
  Array.from({ length: 12 }, (_, at) => {
    const ym = monthAfter(day, at - 11);
    const until = (month: string) => inMonth(counted, month + (at === 11 ? day.slice(6) : ''), scope);
    const [value, value2] = [until(ym), until(monthAfter(ym, -12))];
    return { name: `${Number(ym.slice(4))}月`, value, value2, value3: change(value, value2) };
  });

const sales =
  (counted: 'STD' | 'AAK') =>
  ({ day, scope }: LineQuestion) => {
    const [done, target] = [inYear(counted, day, scope), yearTarget(counted, day, scope)];
    const part = { type: '年累计', title: '完成率' };
    return {
      Year_Echart: {
        current_year: [
          { name: '年累计', value: done },
          { name: '年目标', value: target },
        ],
        echart: [
          { ...part, name: '已完成', value: done },
          { ...part, name: '未完成', value: Math.max(0, target - done) },
          { ...part, name: 'ntask', value: target },
        ],
      },
      ...trends(counted, day, scope),
    };
  };
const trends = (counted: Counted, day: string, scope: Scope) => ({
  Day_Week_Echart: { echart: days(counted, day, 7, scope) },
  Day_Month_Echart: { echart: days(counted, day, 30, scope) },
  Month_Echart: { echart: months(counted, day, scope) },
});

function orders({ day, scope }: LineQuestion) {
  const month = inMonth('ORD', day, scope);
  const against = (name: string, months: number) => {
    const value = change(month, inMonth('ORD', monthAfter(day, -months) + day.slice(6), scope));
    return value === '' ? { name, value: '-', value3: '-' } : { name, value, value3: String(value) };
  };
  return {
    Year_Echart: {
      current_year: [against('月环比', 1), against('同比', 12)],
      echart: [{ name: '未交车', value: Math.round(month * 0.4), type: '年累计', value2: inYear('ORD', day, scope) }],
    },
    ...trends('ORD', day, scope),
  };
}

function scheduling({ day, scope, plan }: LineQuestion) {
  const counted = plan === 'ydd' ? 'YDD' : 'PLA';
  return {
    Year_echart: { current_year: [{ name: '年累计', value: inYear(counted, day, scope) }] },
    Day_Week_echart: { CUR: days(counted, day, 7, scope) },
    Day_Month_echart: { CUR: days(counted, day, 30, scope) },
    Month_echart: { echart: months(counted, day, scope) },
  };
}

/** The counted measures of one product line, each on its own page. */
export const lineMeasures = { STD: sales('STD'), AAK: sales('AAK'), ORD: orders, PLA: scheduling };
