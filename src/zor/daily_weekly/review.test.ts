import { expect, test } from 'vitest';
import { done, open, type Page, pending, refused, type Scripted } from '../../../test/driver';

const folder = 'zor/views/daily_weekly';
const areasPath = '/DailyWeekly/GetStatisAreaList';
const listPath = '/DailyWeekly/GetWorkDailyList';
const weekPath = '/DailyWeekly/GetWeekDetailList';
const regions = done(null, [
  { ID: 3, NAME: '华东' },
  { ID: 4, NAME: '华北' },
]);
/** What was opened since the last call, and what the windows inside were told. */
const told = ({ phone }: Page) => [
  ...phone.opened.splice(0).map(({ id, params }) => [id.split('/').at(-1), params.amountType]),
  ...phone.fired
    .splice(0)
    .filter(({ event }) => event === 'refreshPage')
    .map(({ id, detail }) => [id.split('/').at(-1), detail.amounmtType]),
];
const day = (vymd: string, area: string) => ({ vymd, area, firstDay: '' });
const week = (vymd: string, firstDay: string, area: string) => ({ vymd, area, firstDay });

test('the review goes through days, weeks and regions', async () => {
  const tab = await open(`${folder}/work_tab`, { [areasPath]: regions }, { now: '2019-12-31T20:00:00' });
  expect(told(tab)).toEqual([['work_daily', day('20191231', '3')]]);
  tab.phone.windows = [`${folder}/work_daily`];
  await tab.tap('后一天');
  await tab.tap('日报');
  expect(told(tab)).toEqual(Array(2).fill(['work_daily', day('20200101', '3')]));
  await tab.tap('周报');
  expect(told(tab)).toEqual([['work_tab_detail', week('2019年12月第5周', '2019-12-30', '3')]]);
  tab.phone.windows.push(`${folder}/work_tab_detail`);
  await tab.tap('后一周');
  expect(told(tab)).toEqual([['work_tab_detail', week('2020年01月第1周', '2020-01-06', '3')]]);

  await tab.tap('01月第1周');
  const data = [6, 13, 20, 27].map((monday, at) => ({
    data_options: `2020-01-${String(monday).padStart(2, '0')}`,
    text: `01月第${at + 1}周`,
  }));
  expect(told(tab)).toEqual([
    ['select', { selectType: 'group_week', data, value: '2020-01-06', pageId: `${folder}/work_tab` }],
  ]);
  await tab.hear('setAmountType', { selectType: 'group_week', amountType: '2020-01-20', amountTypeName: '01月第3周' });
  await tab.hear('setAmountType', { selectType: 'group_area', amountType: '4', amountTypeName: '华北' });
  expect(told(tab)).toEqual([
    ['work_tab_detail', week('2020年01月第3周', '2020-01-20', '3')],
    ['work_tab_detail', week('2020年01月第3周', '2020-01-20', '4')],
  ]);
  expect(tab.text).toMatch(/^华北/);
  await tab.tap('日报');
  await tab.hear('setdate', { amounttypeDate: '20191130' });
  expect(told(tab)).toEqual([
    ['work_daily', day('20200101', '4')],
    ['work_daily', day('20191130', '4')],
  ]);
});

test.each([
  ['重新加载', refused('系统繁忙')],
  ['没有可查看的区域', done(null, [])],
])('without regions the daily reports say "%s", and the weekly ones open for a usual region', async (text, reply) => {
  const tab = await open(`${folder}/work_tab`, { [areasPath]: reply }, { now: '2019-05-01T20:00:00' });
  if (tab.box) await tab.tap('确定');
  expect(tab.text).toContain(text);
  expect(told(tab)).toEqual([]);
  await tab.tap('周报');
  expect(told(tab)).toEqual([['work_tab_detail', week('2019年04月第5周', '2019-04-29', '-1')]]);
  expect(tab.text).not.toContain(text);
});

test('a section of the weekly reports learns of another week when it is in front', async () => {
  const [first, second] = [week('2019年07月第3周', '2019-07-15', '3'), week('2019年07月第4周', '2019-07-22', '3')];
  const host = await open(`${folder}/work_tab_detail`, {}, { params: { amountType: first } });
  expect(told(host)).toEqual([['work_weekly_dynamics', first]]);
  await host.tap('营销问题');
  expect(told(host)).toEqual([['work_weekly_marketing', first]]);
  host.phone.windows = [`${folder}/work_weekly_dynamics`, `${folder}/work_weekly_marketing`];
  await host.hear('refreshPage', { amounmtType: second });
  expect(told(host)).toEqual([['work_weekly_marketing', second]]);
  await host.tap('市场动态');
  await host.tap('市场动态');
  expect(told(host)).toEqual(Array(2).fill(['work_weekly_dynamics', second]));
});

const offices = (count: number, from = 1) =>
  done({ DAILYDATA: Array.from({ length: count }, (_, at) => ({ NORGAN: from + at, NORNAME: `第${from + at}处` })) });

test('a failed page of the list is asked for again, and another day begins anew', async () => {
  const params = { amountType: day('20190719', '3') };
  const list = await open(`${folder}/work_daily`, { [listPath]: offices(50) }, { params });
  // The list asks for each page 600 ms after the pull, which is longer than a tap waits.
  await list.wait();
  list.phone.replies[listPath] = refused('系统繁忙');
  await list.tap('上拉显示更多');
  await list.wait();
  expect(list.box).toBe('系统繁忙');
  await list.tap('确定');
  list.phone.replies[listPath] = offices(1, 51);
  await list.tap('上拉显示更多');
  await list.wait();
  expect(list.text).toContain('没有更多数据了');
  await list.tap('第51处');
  expect(list.phone.opened[0]!.params.DETAILDATA).toEqual({
    data: { NORGAN: '51', NORNAME: '第51处' },
    type: 'day',
    ...params.amountType,
  });
  await list.hear('refreshPage', { amounmtType: day('20190718', '4') });
  expect(list.sent(listPath)).toEqual([
    ...[1, 2, 2].map((curPage) => ({ vYmd: '20190719', areaID: '3', curPage, pageSize: 50 })),
    { vYmd: '20190718', areaID: '4', curPage: 1, pageSize: 50 },
  ]);
});

const openWeek = (firstDay: string, reply: Scripted = done({ WEEKDATA: [{ ID: 8 }] })) =>
  open(
    `${folder}/work_detail_tab`,
    { [weekPath]: reply },
    { params: { DETAILDATA: { data: { NORGAN: 7, VTEXT: '山东商代处', ID: 1 }, type: 'week', vymd: '', firstDay } } },
  );
test.each([
  ['2020-01-06', '前一周', '2019年12月第5周'],
  ['2020-08-31', '后一周', '2020年09月第1周'],
  ['2020-12-28', '后一周', '2021年01月第1周'],
  ['2021-04-05', '前一周', '2021年03月第5周'],
])('from the week of %s, %s is %s', async (monday, step, name) => {
  const detail = await openWeek(monday);
  // The report of the first week came with the tapped row, so the service is not asked for it.
  expect(told(detail)).toMatchObject([['work_weekly_detail', { detail_data: { ID: 1 }, NORGAN: '7' }]]);
  expect(detail.sent(weekPath)).toEqual([]);
  await detail.tap(step);
  expect(detail.sent(weekPath)).toEqual([{ vYmd: name, norgan: '7' }]);
  expect(told(detail)).toEqual([
    ['work_weekly_detail', { detail_data: { ID: '8' }, NORGAN: '7', vymd: name.slice(5) }],
  ]);
});

test('of quick steps the last week is shown, and a failed one can be asked for again', async () => {
  const detail = await openWeek('2019-07-15', pending);
  // The window opened at the start is of no interest here.
  told(detail);
  await detail.tap('前一周');
  detail.phone.replies[weekPath] = done({ WEEKDATA: [] });
  await detail.tap('前一周');
  detail.phone.answer(weekPath, refused('晚了'));
  await detail.wait();
  expect(detail.box).toBe('');
  expect(told(detail)).toMatchObject([
    ['work_weekly_detail', { detail_data: { ID: 0, VTOP1: '' }, vymd: '07月第1周' }],
  ]);

  detail.phone.replies[weekPath] = refused('系统繁忙');
  await detail.tap('后一周');
  expect(detail.box).toBe('系统繁忙');
  await detail.tap('确定');
  detail.phone.replies[weekPath] = done({ WEEKDATA: [{ ID: 9 }] });
  await detail.tap('重新加载');
  expect(told(detail)).toMatchObject([['work_weekly_detail', { detail_data: { ID: '9' }, vymd: '07月第2周' }]]);
});

const leapDay = { detail_data: {}, NORGAN: '7', vymd: '20200229' };
test('a chosen day is handed on to the window of its report', async () => {
  const DETAILDATA = { data: { NORGAN: 7, NORNAME: '山东商代处' }, type: 'day', vymd: '20200228' };
  const frame = await open(`${folder}/work_detail_tab`, {}, { params: { DETAILDATA } });
  await frame.tap('后一天');
  expect(told(frame)).toEqual([
    ['work_daily_detail', { ...leapDay, vymd: '20200228' }],
    ['work_daily_detail', leapDay],
  ]);
});

test("a day's report is fetched, and a failure does not leave another day in its place", async () => {
  const path = '/DailyWeekly/GetDailyReportList';
  const reply = done({ dailyData: [{ NJKDAY: 31 }, { NJKDAY: 32 }] });
  const page = await open(`${folder}/work_daily_detail`, { [path]: reply }, { params: { amountType: leapDay } });
  expect(page.text).toContain('当日31');
  expect(page.text).not.toContain('当日32');
  expect(page.sent(path)).toMatchObject([{ vymd: '2020-02-29', vorgan: '7', pageNum: 1 }]);
  page.phone.replies[path] = refused('系统繁忙');
  await page.hear('refreshPage', { amounmtType: { ...leapDay, vymd: '20200301' } });
  await page.tap('确定');
  expect(page.text).not.toContain('31');
  page.phone.replies[path] = done({ dailyData: [] });
  await page.tap('重新加载');
  expect(page.text).toMatch(/当日没有日报.*超期0\(0%\)/);
});
