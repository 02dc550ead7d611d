import { expect, test } from 'vitest';
import { done, open, type Page, type Scripted } from '../../../test/driver';

const folder = 'zor/views/daily_weekly';
const now = '2019-05-22T20:00:00';
const areas = done(null, [
  { ID: '1', NAME: '东区' },
  { ID: '2', NAME: '西区' },
]);
/** What was opened in the host, and what it told its windows, since the last look. */
const told = ({ phone }: Page) => [
  ...phone.opened.splice(0).map(({ id, params: { vCurDate } }) => `${id.split('/').at(-1)} ${vCurDate}`),
  ...phone.fired.splice(0).flatMap(({ event, detail }) => (event === 'reloadData' ? [detail] : [])),
];

test('the statistics ask for a region, and for a day and a week that keep their own dates', async () => {
  const host = await open(`${folder}/report_tab`, { '/DailyWeekly/GetStatisAreaList': areas }, { now });
  expect(told(host)).toEqual(['report_daily 2019-05-22']);
  host.phone.windows = [`${folder}/report_daily`];
  await host.tap('前一天');
  expect(told(host)).toEqual([{ vDate: '2019-05-21', areaID: '1' }]);
  await host.tap('周报');
  expect(told(host)).toEqual(['report_weekly 2019-05-22']);
  host.phone.windows.push(`${folder}/report_weekly`);
  await host.tap('前一周');
  expect(told(host)).toEqual([{ vDate: '2019-05-15', areaID: '1' }]);
  await host.tap('东区');
  await host.tap('西区');
  expect(told(host)).toEqual([{ vDate: '2019-05-15', areaID: '2' }]);
  // The same region is chosen once more.
  await host.tap('西区');
  await host.tap('西区');
  expect(told(host)).toEqual([]);
  // The window of the other tab gets the new region only when it is shown.
  await host.tap('日报');
  expect(told(host)).toEqual([{ vDate: '2019-05-21', areaID: '2' }]);
});

test.each([
  ['report_daily', '/DailyWeekly/SearchReportDailyList'],
  ['report_weekly', '/DailyWeekly/SearchReportWeeklyList'],
] as const)('%s shows the reports of the region and the day that the statistics tell it', async (screen, path) => {
  const reply: Scripted = ({ vYmd, areaID }) => done(null, [{ VORGANNAME: `${vYmd} in ${areaID}` }]);
  const params = { vCurDate: '2019-05-22', areaID: '1' };
  const page = await open(`${folder}/${screen}`, { [path]: reply }, { params });
  expect(page.text).toContain('20190522 in 1');
  await page.hear('reloadData', { vDate: '2019-05-15', areaID: '2' });
  expect(page.text).toContain('20190515 in 2');
});

test('who has handed in a report is asked anew for another day', async () => {
  const path = '/DailyWeekly/SearchDailyWeeklyList';
  const page = await open(
    `${folder}/statistic`,
    {
      '/DailyWeekly/GetStatisAreaList': areas,
      [path]: ({ vYmd }) =>
        done(null, [{ VORGANNAME: '山东商代处', DAILYID: vYmd === '20190521' ? 7 : '', WEEKLYID: '' }]),
    },
    { now },
  );
  expect(page.text).toContain('日报未交');
  await page.tap('前一天');
  expect(page.text).toContain('日报已交');
  await page.tap('山东商代处');
  expect(told(page)).toEqual(['statistic_detali_tab 2019-05-21']);
});

/** Opens the reports of an office that has only a weekly one. */
function openOffice() {
  const DETAILDATA = { NORGAN: 1011, VORGANNAME: '山东商代处', DAILYID: '', WEEKLYID: 7 };
  return open(`${folder}/statistic_detali_tab`, {}, { params: { DETAILDATA, vCurDate: '2019-05-22' }, now });
}
test('an office that has only a weekly report opens on its week, which is asked for by a day or by its name', async () => {
  const host = await openOffice();
  expect(told(host)).toEqual(['statistic_weekly_detail 2019-05-22']);
  await host.tap('前一周');
  expect(told(host)).toEqual([{ vDate: '2019-05-15' }]);
  await host.tap('05月第2周');
  await host.tap('05月第4周');
  expect(told(host)).toEqual([{ vDate: '', vmonweek: '2019年05月第4周' }]);
});

test("an office's week that could not be loaded is opened again with the week chosen last", async () => {
  const host = await openOffice();
  await host.tap('05月第3周');
  await host.tap('05月第4周');
  told(host);
  host.phone.routines.missTab!(`${folder}/statistic_weekly_detail`);
  await host.wait();
  await host.tap('重新加载');
  expect(told(host)).toEqual(['statistic_weekly_detail 2019-05-27']);
});

test('an office without a report shows an empty one, and says so', async () => {
  const path = '/DailyWeekly/GetWeeklyDetail';
  const params = { DETAILDATA: { NORGAN: 1011 }, vCurDate: '2019-05-22' };
  const page = await open(`${folder}/statistic_weekly_detail`, { [path]: done(null, [{ VTOP1: '走访' }]) }, { params });
  expect(page.text).toContain('重点工作一走访');
  page.phone.replies[path] = done(null, []);
  await page.hear('reloadData', { vDate: '', vmonweek: '2019年05月第4周' });
  expect(page.text).toMatch(/^本周没有周报.*重点工作一未填写/);
  expect(page.sent(path)).toEqual([
    { vYmd: '20190522', vmonweek: '', orgID: 1011 },
    { vYmd: '', vmonweek: '2019年05月第4周', orgID: 1011 },
  ]);
});

test('the service report covers a week at most, and its days are in order', async () => {
  const path = '/DailyWeekly/GetServiceWeeklyDetail';
  const reply = done({ typeList: [{ ID: 'N1', NAME: '进站台次' }] }, [{ NAME: '济南泉城服务站', N1: 129 }]);
  const page = await open(`${folder}/service_weekly`, { [path]: reply }, { now });
  expect(page.sent(path)).toEqual([{ vBeginDate: '2019-05-16', vEndDate: '2019-05-22' }]);
  expect(page.text).toContain('进站台次129');
  const pickBegin = async (day: string) => {
    await page.tap('起始日期');
    await page.tap(day);
  };
  await pickBegin('2019-05-15');
  await page.tap('查询');
  expect(page.toasts).toEqual(['只能查询一周内的数据！']);
  await pickBegin('2019-05-23');
  expect(page.box).toBe('起始日期应小于结束日期');
  expect(page.sent(path)).toHaveLength(1);
});
