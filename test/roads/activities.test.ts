import { test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { confirm, openItem, road, screenOf, signInDealer, takePhoto } from './browser';

road({ withDevices: true });

const view = (name: string) => screenOf(`zor/views/market_activity/${name}` as ScreenId);

test('a dealer proves an activity and what it cost', async () => {
  const dealer = await signInDealer();
  const list = await openItem(dealer, '活动提报', 'zor/views/market_activity/market_summaryreport_list');
  // The newest event has not begun yet: today's is the second.
  const today = list.locator('.entry').nth(1);
  await today.getByRole('button', { name: '活动照片' }).click();
  const photos = view('market_eventphotos');
  await photos.getByRole('button', { name: '添加照片' }).first().click();
  await takePhoto();
  await photos.locator('.photo-drop').waitFor();
  await photos.getByRole('button', { name: '提交' }).click();
  await confirm(photos, '存在评价要素标准项未上传照片');
  await photos.getByRole('button', { name: '取消提交' }).waitFor();
  await photos.getByRole('button', { name: '返回' }).click();
  await today.getByText('已上传').waitFor();

  await today.getByRole('button', { name: '活动票据' }).click();
  const expenses = view('market_event_tickets');
  await expenses.getByLabel('实到人数').fill('36');
  await expenses.getByRole('button', { name: '费用项目' }).click();
  await view('market_multiple_choice').getByText('餐饮费').click();
  await view('market_multiple_choice').getByRole('button', { name: '确定' }).click();
  await expenses.getByLabel('单价').fill('45');
  await expenses.getByLabel('数量').fill('36');
  await expenses.getByRole('button', { name: '证明材料类型' }).click();
  await expenses.getByRole('option', { name: '餐饮' }).click();
  await expenses.getByRole('button', { name: '添加证明材料' }).click();
  await expenses.getByLabel('金额', { exact: true }).fill('1620');
  await expenses.getByRole('button', { name: '添加照片 证明材料' }).click();
  await expenses.getByRole('option', { name: '拍照' }).click();
  await takePhoto();
  await expenses.locator('.photo-drop').waitFor();
  await expenses.getByRole('button', { name: '提交' }).click();
  await confirm(expenses, '发票及验真未维护信息');
  await expenses.getByRole('button', { name: '取消提交' }).waitFor();
  await expenses.getByRole('button', { name: '返回' }).click();
  await today.getByText('已上传').nth(1).waitFor();
});
