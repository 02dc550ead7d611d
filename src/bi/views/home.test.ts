import { expect, test } from 'vitest';
import { open } from '../../../test/driver';

/** The user's menu: a group with these dashboards, and one with an item that is no dashboard. */
const menuOf = (...tabs: string[]) => ({
  User_Menu: [
    { nodename: '看板', menusub: tabs.map((tab) => ({ nodecode: `COMAPP-CJ-006-${tab}` })) },
    { nodename: '无', menusub: [{ nodecode: 'COMAPP-CJ-101' }] },
  ],
});
const start = (MenuParam: string | undefined, records = {}) =>
  open('bi/views/home', {}, { params: { MenuParam }, records, now: '2024-03-15' });
const tabsOf = () => [...document.querySelectorAll('[role=tab]')].map((tab) => tab.textContent);

test.each([
  {
    case: 'the first tab is the first of the menu, not of the row',
    param: '{"vSysMode":"ZOR"}',
    records: menuOf('04', '01'),
    tabs: ['全国概览', '排名'],
    first: 'top100/home',
  },
  {
    case: 'a menu without a mode',
    param: '{}',
    records: menuOf('05', '02'),
    tabs: ['区域详情', '更多信息'],
    first: 'more/home',
  },
  { case: 'one tab needs no row', param: undefined, records: menuOf('01'), tabs: [], first: 'all/home' },
  {
    case: 'dealers have tabs of their own',
    param: '{"vSysMode":"ZUV"}',
    records: menuOf('01'),
    tabs: ['销售概览', '品系分析', '月排名', '年排名'],
    first: 'top100/detail',
  },
])('$case', async ({ param, records, tabs, first }) => {
  const page = await start(param, records);
  expect(tabsOf()).toEqual(tabs);
  expect(page.phone.opened.map(({ id, params }) => [id, params.vCurYm])).toEqual([[`bi/views/${first}`, '2024-03']]);
});

test.each([
  { param: '{"vSysMode":"ZOR"}', records: {}, says: '没有获取到您的菜单信息！', closes: 0 },
  { param: '{"vSysMode":"ZOR"}', records: menuOf(), says: '您没有任何权限！', closes: 1 },
  { param: '{"other":"1"}', records: menuOf('01'), says: '您没有任何权限！', closes: 1 },
])('nothing to show: $says', async ({ param, records, says, closes }) => {
  const page = await start(param, records);
  expect(page.box).toBe(says);
  await page.tap('确定');
  expect([page.phone.opened.length, page.phone.closed.length]).toEqual([0, closes]);
});

test('another month in one tab opens the others anew, and leaves that one as it is', async () => {
  const page = await start('{"vSysMode":"ZOR"}', menuOf('01', '02'));
  await page.tap('区域详情');
  await page.hear('getCurYm', { vCurYm: '2024-01' });
  const { opened, closed } = page.phone;
  opened.length = 0;
  await page.tap('全国概览');
  await page.tap('区域详情');
  expect(closed).toEqual(['bi/views/all/home']);
  expect(opened.map(({ id, params }) => [id, params.vCurYm])).toEqual([['bi/views/all/home', '2024-01']]);
});
