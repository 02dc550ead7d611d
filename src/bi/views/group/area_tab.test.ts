import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';
import type { OfficeListId } from '../../group/office_list';

const line = {
  dateName: '2024-03',
  areaName: '东部',
  areaValue: 'E',
  nav_active_code: 'QY',
  nav_active_name: '牵引',
  content_select: 'order',
};
const at = (list: string) => `bi/views/group/detail_${list}_area`;
const about = { areaName: 'E', pxType: 'QY', pla_TypeCode: 'pc' };

async function host(more = {}) {
  const page = await open(
    'bi/views/group/area_tab',
    {},
    { params: { amountType: { ...line, ...more } }, now: '2024-05-07' },
  );
  /** Windows opened, and lists told of another month, since the last look. */
  const happened = () =>
    [
      ...page.phone.opened.splice(0).map(({ id, params: { parent_id, isTab, ...params } }) => [id, params]),
      ...page.phone.fired.splice(0).map(({ id, event, detail }: any) => [id, event, detail]),
    ].filter(([, event]) => event !== 'show' && event !== 'hide');
  return { page, happened };
}

test('every list of the offices shows the month chosen above it, and hears only of another month', async () => {
  // Pre-orders ("ydd") count only for a user who comes from there. This one comes from the orders.
  const { page, happened } = await host({ pla_type_code: 'ydd' });
  expect(page.find('牵引-东部商代处', 'h1')).toBeTruthy();
  expect(happened()).toEqual([[at('order'), { ...about, vDate: '2024-03' }]]);
  await page.tap('订单');
  expect(happened()).toEqual([]);

  await page.tap('STD');
  await page.tap('当前年月');
  expect(happened()).toEqual([
    [at('STD'), { ...about, vDate: '2024-03' }],
    ['bi/views/tool/all_select', { curDate: '2024-03' }],
  ]);
  await page.hear('setDate', { curDate: '2024-03' });
  expect(happened()).toEqual([]);
  await page.hear('setDate', { curDate: '2024-02' });
  expect(happened()).toEqual([[at('STD'), 'reloadData', { vDate: '2024-02' }]]);
  await page.tap('订单');
  await page.tap('STD');
  expect(happened()).toEqual([[at('order'), { ...about, vDate: '2024-02' }]]);
});

test('whoever comes from pre-orders keeps them, also in another month', async () => {
  const { page, happened } = await host({ content_select: 'scheduling', pla_type_code: 'ydd' });
  await page.hear('setDate', { curDate: '2024-02' });
  await page.tap('库存');
  await page.tap('预订单');
  const pla_TypeCode = 'ydd';
  expect(happened()).toEqual([
    [at('scheduling'), { ...about, vDate: '2024-03', pla_TypeCode }],
    [at('stock'), { ...about, vDate: '2024-02', pla_TypeCode }],
    [at('scheduling'), 'reloadData', { vDate: '2024-02' }],
  ]);
});

const texts = (selector: string) => [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
const path = '/SalQuery/GetSDCDetailAreaData';
const row = { VORGTEXT: '山东商代处', ORDERQTY: 1 };
const openList = (name: string, rows: object[], from = path, more = {}) =>
  open(
    at(name) as OfficeListId,
    { [from]: done(null, rows) },
    { params: { vDate: '2024-03', areaName: 'E', pxType: 'QY', ...more } },
  );
const asked = { vYm: '202403', areaType: 'E', pxType: 'QY', pageCount: 10 };

test('sales counts: ratios sort in a direction of their own; a month that fails shows no figures', async () => {
  const office = (VORGTEXT: string, YEARCOMPLETE: string) => ({ ...row, VORGTEXT, YEARCOMPLETE, ORDERPERCENT: 0 });
  const page = await openList('AAK', [office('山东', '12.5%'), office('安徽', '8%'), office('河北', '101%')]);
  expect(texts('th').join(' ')).toBe('商代处 当日 当月 月目标 完成率 年累计 年目标 完成率 季度进度');
  // Of the two columns with this name, the year's is tapped: the last one.
  await page.tap('完成率');
  expect(texts('tbody td:first-child')).toEqual(['安徽', '山东', '河北']);
  expect(page.sent(path)).toEqual([{ ...asked, vQueryType: 'AAK', pageNum: 1 }]);

  page.phone.replies[path] = refused('没有权限');
  await page.hear('reloadData', { vDate: '2024-02' });
  expect([page.box, texts('tbody td')]).toEqual(['没有权限', []]);
});

test('orders, and scheduling with its plan type', async () => {
  const orders = await openList('order', [{ ...row, HB: '-3.1%', NNOTQTY: 0 }]);
  expect(texts('th').join(' ')).toBe('商代处 当日 当月 环比 年累计 同比 未交车');
  expect(orders.sent(path)).toMatchObject([{ vQueryType: 'order' }]);

  const planned = await openList('scheduling', [row], `${path}N`, { pla_TypeCode: 'ydd' });
  expect(texts('th').join(' ')).toBe('商代处 本月 次月 期初厂家库存 厂家资源 期初买断库存 总资源');
  await planned.hear('reloadData', { vDate: '2024-02' });
  // The blank is a part of the field's name.
  const plan = { ...asked, vQueryType: 'scheduling', 'pageNum ': 1 };
  expect(planned.sent(`${path}N`)).toEqual([
    { ...plan, vplatype: 'ydd' },
    { ...plan, vYm: '202402', vplatype: 'ydd' },
  ]);
});
