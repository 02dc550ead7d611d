import { expect, onTestFinished, test, vi } from 'vitest';
import { show } from '../../../test/driver';
import { type DateAsked, suiCalendar } from './calendar';

/** Opens the calendar; `answer` is what it gave, undefined while it is open. */
async function ask(asked: DateAsked) {
  const page = await show();
  vi.setSystemTime(new Date('2026-03-31T09:30'));
  // What is still open would lie over the next test's page too.
  onTestFinished(() => page.back());
  const given: { answer?: string | null } = {};
  suiCalendar(asked).then((answer) => {
    given.answer = answer;
  });
  await page.wait();
  const names = (kind: string) => [...document.querySelectorAll(kind)].map((cell) => cell.getAttribute('aria-label'));
  return {
    page,
    given,
    marked: () => names('.sui-cur.sui-active'),
    open: () => names('.sui-cur'),
    greyed: () => [...document.querySelectorAll('.sui-disabled')].map(({ textContent }) => textContent).join(' '),
  };
}

test('a day is found by its month and its year', async () => {
  const { page, given, marked, greyed } = await ask({ value: '2021-02-05', title: '预购日期' });
  // Behind the names of the weekdays come the days: 31 January, then 1, 2 and 3 February.
  expect(page.text).toContain('预购日期2021年02月日一二三四五六31123');
  expect([marked(), greyed()]).toEqual([['2021-02-05'], '31 1 2 3 4 5 6 7 8 9 10 11 12 13']);
  await page.tap('向前');
  await page.tap('向前');
  expect(page.text).toContain('2020年12月');
  await page.tap('2020年12月');
  expect(marked()).toEqual([]);
  await page.tap('2020年12月');
  await page.tap('向后');
  // The years come by the dozen: first those from 2016 on, then those from 2028 on.
  expect(page.text).toContain('2020年12月2028');
  await page.tap('向前');
  await page.tap('2019');
  await page.tap('2019-07');
  expect(given).toEqual({});
  await page.tap('2019-07-09');
  expect(given.answer).toBe('2019-07-09');
  expect(document.querySelector('.sheet')).toBeNull();
});

test.each<[DateAsked, string[], string[]]>([
  [{ min: '2026-03-30', max: '2026-4-1' }, [], ['2026-03-30', '2026-03-31']],
  [{ min: '2026-03-30', max: '2026-4-1' }, ['向后'], ['2026-04-01']],
  // A limit without a day takes today's day, the 31st.
  [{ value: '2017-03-01', min: '2017-03' }, [], ['2017-03-31']],
  [{ kind: 'month', value: '2019-03', max: '2019-02' }, [], ['2019-01', '2019-02']],
  [{ kind: 'month', value: '2019-03', max: '2017-02' }, ['2019年03月'], ['2016', '2017']],
])('with %o %o, only what lies inside the bounds can be chosen', async (asked, taps, expected) => {
  const { page, open } = await ask(asked);
  for (const name of taps) await page.tap(name);
  expect(open()).toEqual(expected);
});

test.each<[DateAsked, string[], string | null]>([
  [{ kind: 'month' }, ['2026-05'], '2026-05'],
  [{ kind: 'month', value: '2025.11', separator: '.' }, ['向前', '2024-02'], '2024.02'],
  [{ kind: 'year' }, ['向前', '2015'], '2015'],
  [{ kind: 'minute', value: '2026/03/01 10:05', separator: '/' }, ['2026-03-02', '确定'], '2026/03/02 10:05'],
  // Above the time stands the chosen day. The second tap goes to it, and so back to the days.
  [{ kind: 'minute' }, ['2026-03-02', '2026-03-02', '2026-03-03', '08时', '59分', '确定'], '2026-03-03 08:59'],
  [{ kind: 'time', value: '23:07' }, ['00时', '确定'], '00:07'],
  [{ clear: true }, ['清空'], ''],
  [{ clear: true }, ['关闭'], null],
])('%o, %o gives %s', async (asked, taps, answer) => {
  const { page, given } = await ask(asked);
  for (const name of taps) await page.tap(name);
  expect(given.answer).toBe(answer);
});

test('emptying is offered at first, but not on the way through months and years', async () => {
  const { page } = await ask({ kind: 'month', clear: true });
  expect(page.text).toContain('清空');
  await page.tap('向前');
  expect(page.text).not.toContain('清空');
});

test('a calendar that is its whole window closes it', async () => {
  const { page, given } = await ask({ kind: 'month', webview: true });
  await page.back();
  expect([given.answer, page.phone.closed]).toEqual([null, [undefined]]);
});
