import { test } from 'vitest';
import { openItem, openScreen, page, road, screenOf, signInDealer } from './browser';

road();

test('a part is found nearby', async () => {
  const menu = await signInDealer();
  const stock = await openItem(menu, '配件库存', 'zor/views/sparepart_service/sparepart_inventory_list');
  await stock.getByRole('searchbox').fill('wg');
  // The screen knows where the phone is only a moment after it has opened.
  await stock.getByText('正在定位..').waitFor({ state: 'hidden' });
  await stock.getByRole('button', { name: '查询' }).click();
  await stock.locator('.entry').first().click();
  const part = screenOf('zor/views/sparepart_service/sparepart_inventory_detail');
  await part.getByText('货位').first().waitFor();
});

test('an order of parts is followed to its parcel', async () => {
  const menu = await signInDealer();
  const orders = await openItem(menu, '配件订单', 'zor/views/sparepart_service/sparepart_tracking_list');
  await orders.locator('.entry', { hasText: '已到货' }).first().click();
  const track = screenOf('zor/views/sparepart_service/sparepart_interior_detail');
  await track.getByRole('button', { name: '备件发运' }).click();
  await screenOf('zor/views/sparepart_service/sparepart_out_detail').locator('.entry').first().click();
  const trace = screenOf('zor/views/sparepart_service/sparepart_urgency_detail');
  await trace.locator('.trace-label', { hasText: '济南市' }).waitFor();
});

test("a customer's costs are entered, analysed and found again", async () => {
  const menu = await signInDealer();
  const list = await openItem(menu, '客户 TCO', 'zor/views/tco/customer_list_add');
  await list.getByRole('button', { name: '新增客户' }).click();
  const form = screenOf('zor/views/tco/customer_detail');
  // All four take any text, the phone number too.
  for (const label of ['客户代码', '客户名称', '联系电话', '公司名称']) await form.getByLabel(label).fill('新客户0508');
  const pick = async (row: string, entry: string) => {
    await form.getByRole('button', { name: row }).click();
    await form.getByRole('dialog').getByText(entry).click();
  };
  await pick('运输类型', '煤炭运输');
  await form.getByRole('tab', { name: '购车贷款' }).click();
  await pick('TCO车型代码', '岚川480');
  await form.getByRole('tab', { name: '运行成本' }).click();
  await pick('轮胎品牌', '东岳');
  await form.getByRole('button', { name: '保存' }).click();
  await page.getByText('保存成功!').waitFor();
  await form.getByRole('button', { name: 'TCO分析' }).click();
  const analysis = screenOf('zor/views/tco/customer_tco');
  await analysis.getByText('投资回收期').first().waitFor();
  await analysis.getByRole('button', { name: '返回' }).click();
  await form.getByRole('button', { name: '返回' }).click();
  await list.locator('.entry', { hasText: '新客户0508' }).first().waitFor();
});

test('coupons are read one after the other', async () => {
  await signInDealer();
  // "0": a service station, which redeems a coupon at once.
  const scanner = await openScreen('zuv/views/spare_center/coupon_scan', { MenuParam: '{"vOprtType":"0"}' });
  const result = screenOf('zuv/views/spare_center/coupon_scan_pop');
  const show = async (code: string) => {
    await scanner.getByRole('button', { name: /练习码/ }).click();
    await page.getByRole('button', { name: code }).click();
  };
  await show('优惠券');
  await result.getByText('核销成功').waitFor();
  await result.getByRole('button', { name: '继续扫码' }).click();
  await show('会员权益码');
  await page.getByRole('alertdialog').getByText('未找到该优惠券').waitFor();
});
