import type { FrameLocator } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { closed, confirm, fault, openItem, page, road, screenOf, signInAs, signOn } from './browser';

road();

const screen = (name: string) => screenOf(`zor/views/car_scan_code/${name}` as ScreenId);
async function scan(scanner: FrameLocator, code: string) {
  await scanner.getByRole('button', { name: /练习码/ }).click();
  await page.getByRole('button', { name: code }).click();
  await expect.poll(() => scanner.getByLabel('VIN码').inputValue()).toMatch(/^LZU.{14}$/);
}
async function sign(heading: string) {
  const signing = screen('commonSignature');
  await signing.getByText(heading).waitFor();
  await signOn(signing.getByLabel('签名', { exact: true }));
  await signing.getByRole('button', { name: '提交签名' }).click();
  await confirm(screen('commonConfirm'), '是否确认提交？');
  await confirm(screen('commonConfirm'), '信息提交成功');
}

test('a dealer receives a vehicle over a lost answer, with three signatures, settles it, and looks at the log', async () => {
  const menu = await signInAs('dealer');
  const unsigned = await openItem(menu, '扫码收车', 'zor/views/car_scan_code/unsignedList');
  await unsigned.getByRole('button', { name: /去扫码/ }).click();
  const scanner = screen('car_scan_code');
  await scan(scanner, '待到货车 1');
  // The service books the arrival, but its answer is lost: the phone finds out by itself, and goes on.
  await fault({ path: '/ScancodeAndCheck/DealVehicleAfterScan', lost: true, times: 1 });
  await scanner.getByRole('button', { name: '到货' }).click();
  const questions = screen('collect_evaluate');
  await questions.getByRole('group', { name: '车辆外观是否完好' }).getByText('不满意').click();
  await questions.getByText('漆面磕碰').click();
  await questions.getByRole('button', { name: '提交评价' }).click();
  await confirm(questions, '是否确认提交？');
  for (const heading of ['发车司机签名：', '收车人签名：', '收车单位负责人签名：']) await sign(heading);
  await confirm(screen('car_scan_code_message'), '车辆到货成功！');
  await scanner.getByRole('button', { name: '零售' }).click();
  await confirm(screen('car_scan_code_message'), '该车辆尚未结算，不能零售！');
  await scanner.getByRole('button', { name: '结算' }).click();
  await confirm(screen('car_scan_code_message'), '车辆结算成功！');

  await scanner.getByRole('button', { name: '操作记录' }).click();
  const log = screenOf('zor/views/operator_log/operator_log2');
  await log.locator('.entry').first().waitFor();
  // The log opens in place of the scanner, which comes back after it.
  await closed('zor/views/car_scan_code/car_scan_code');
  await log.getByRole('button', { name: '返回' }).click();
  await scanner.getByRole('button', { name: '到货' }).waitFor();
});

test('a warehouse takes a vehicle in whose manager signs later, and lets it go again', async () => {
  const menu = await signInAs('maker');
  const places = await openItem(menu, '扫码出入库', 'zor/views/car_scan_code/scan_transition');
  await places.getByRole('option', { name: '济南改装一库' }).click();
  const unsigned = screen('unsignedList');
  await unsigned.getByRole('button', { name: '签名', exact: true }).first().waitFor();
  await unsigned.getByRole('button', { name: /去扫码/ }).click();
  const scanner = screenOf('zor/views/car_in_out_stock/car_in_out_stock');
  const message = screenOf('zor/views/car_in_out_stock/car_in_out_stock_message');
  await scan(scanner, '待入库车 1');
  await scanner.getByRole('button', { name: '入库' }).click();
  await screen('collect_evaluate').getByRole('button', { name: '提交评价' }).click();
  await confirm(screen('collect_evaluate'), '是否确认提交？');
  await sign('发车司机签名：');
  await sign('收车人签名：');
  await screen('commonSignature').getByRole('button', { name: '收车后签字' }).click();
  await confirm(screen('commonConfirm'), '是否确认收车后签字？');
  await confirm(message, '车辆入库成功');
  await scanner.getByRole('button', { name: '出库' }).click();
  await confirm(message, '车辆出库成功');
});
