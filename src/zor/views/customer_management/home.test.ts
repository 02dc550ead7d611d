import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const folder = 'zor/views/customer_management/' as const;

test('each tab is opened once, with the customer, until the others are closed', async () => {
  const page = await open(`${folder}home`, {}, { params: { VKAID: '81' } });
  await page.tap('经营信息');
  await page.tap('工商信息');
  await page.hear('closeOtherPages');
  await page.tap('经营信息');
  const opened = page.phone.opened.map(({ id, params }) => [id.replace(folder, ''), params.VKAID]);
  expect(opened).toEqual([
    ['business_information', '81'],
    ['management_information', '81'],
    ['management_information', '81'],
  ]);
  expect(page.phone.closed).toEqual([`${folder}management_information`]);
});

test('the operating record comes when it is asked for again', async () => {
  const path = '/KeyAccountVisit/GetKADetailForBusiness';
  const page = await open(
    `${folder}management_information`,
    { [path]: refused('没有权限') },
    { params: { VKAID: '81' } },
  );
  expect([page.box, page.text.includes('运输线路')]).toEqual(['没有权限', false]);
  await page.tap('确定');
  page.phone.replies[path] = done({ NLINENAME: '济南市', NLINEENDNAME: '青岛市' });
  await page.tap('重新加载');
  expect(page.text).toContain('运输线路济南市-青岛市');
  expect(page.sent(path)).toEqual([{ vKAID: '81' }, { vKAID: '81' }]);
});

test('past visits can be read', async () => {
  const path = '/KeyAccountVisit/GetKADetailForCooperation';
  const visitList = [{ ID: '630', DVISIT: '2026-03-05', VVISITAIM: '回访' }];
  const page = await open(
    `${folder}cooperative_information`,
    { [path]: done({ visitList }) },
    { params: { VKAID: '81' } },
  );
  expect(page.sent(path)).toEqual([{ VKAID: '81' }]);
  await page.tap('2026-03-05');
  expect(page.phone.opened).toMatchObject([{ params: { vVisitID: '630', editType: '02', preview: '1' } }]);
});

test("a person's portrait is fetched by its stamp, and the career stands line by line", async () => {
  const person = { IMGID: '9', DTSTAMP: '2026-03-05 08:07:00.120', VNAME: '王海', VPROFESS: '调度\n车队长\n经理' };
  const picture = '/KeyAccountVisit/DownloadPersonICOFile';
  const replies = { '/KeyAccountVisit/GetKADetailForResume': done(person), [picture]: done() };
  const page = await open(`${folder}resume`, replies, { params: { vID: '7' } });
  expect([...document.querySelectorAll('p.row')].map(({ textContent }) => textContent)).toEqual([
    '调度',
    '车队长',
    '经理',
  ]);
  await page.tap('查看照片');
  expect([...page.phone.files.keys()]).toEqual(['_doc/tmp/ZOR/KeyAccountVisit/9_20260305080700120.jpg']);
  const { searchParams } = new URL(page.phone.asked.at(-1)!.address, 'http://localhost');
  expect([...searchParams].slice(0, 3).join(' ')).toBe('nId,9 imgId,9 updateOn,20260305080700120');
});
