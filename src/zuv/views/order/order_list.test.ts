import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const path = '/Order/GetOrderList';
const detail = '/Order/GetOrderDetail';
const row = {
  NOrderID: '9',
  VOrderNO: 'DD01',
  VCusName: '王振东',
  VMobile: '138',
  NSaleTypeName: '岚川480',
  NRequestCount: 3,
  NSumCarPrice: 1170000,
  VFinishState: '10',
  VFinishStateName: '已审核',
};

test('orders of the last thirty days; a failed search leaves them', async () => {
  const list = await open('zuv/views/order/order_list', { [path]: done(null, [row]) }, { now: '2026-03-05T10:00:00' });
  expect(list.text).toMatch(/王振东已审核.*总价 ¥1,170,000/);
  await list.tap('结束日期');
  await list.tap('向前');
  await list.tap('向前');
  await list.tap('2026-01-31');
  expect(list.box).toBe('结束日期应大于起始日期');
  await list.tap('确定');
  await list.tap('起始日期');
  await list.tap('向后');
  await list.tap('2026-03-06');
  await list.tap('查询');
  expect(list.toasts).toEqual(['起始日期不可大于结束日期！']);
  await list.tap('起始日期');
  await list.tap('2026-03-05');
  list.phone.replies[path] = refused('没有权限');
  await list.type('请输入订单号', 'dd-0 一1');
  await list.tap('查询');
  expect(list.sent(path)).toEqual([
    { vKey: '', vBeginDate: '2026-02-03', vEndDate: '2026-03-05' },
    { vKey: 'DD01', vBeginDate: '2026-03-05', vEndDate: '2026-03-05' },
  ]);
  await list.tap('确定');
  // The number only calls; a tap beside it opens the order.
  await list.tap('拨打 138');
  await list.tap('王振东');
  expect(list.phone.opened).toMatchObject([{ id: 'zuv/views/order/order_detail', params: { vOrderID: '9' } }]);
});

test('an order shows its amounts and leads to its contract; it can be asked for again', async () => {
  const page = await open(
    'zuv/views/order/order_detail',
    { [detail]: refused('没有权限') },
    { params: { vOrderID: '9' } },
  );
  expect([page.box, page.text]).toEqual(['', '订单加载失败重新加载']);
  page.phone.replies[detail] = done({ ...row, NPrice: 390000, NSubscription: 0, NSumCarPrice: 0, isCanUpload: '2' });
  await page.tap('重新加载');
  expect(page.text).toMatch(/DD01.*需求数量3订金预计提车日期车成交单价¥390,000改装单价车辆总价$/);
  await page.tap('合同照片');
  expect(page.phone.opened).toMatchObject([
    { id: 'zuv/views/order/order_contract', params: { vOrderID: '9', isCanUpload: '2' } },
  ]);
});
