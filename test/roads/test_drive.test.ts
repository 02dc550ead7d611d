import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { closed, confirm, openItem, page, road, screenOf, signInDealer, signOn, takePhoto } from './browser';

road();

const screen = (name: string) => screenOf(`zuv/views/test_drive/${name}` as ScreenId);

test('a booked test drive is confirmed, applied for and completed with its photos; another one is rated and signed', async () => {
  const menu = await signInDealer();
  const bookings = await openItem(menu, '试驾预约', 'zuv/views/test_drive/appt_drive_list');
  const booking = bookings.locator('.entry').first();
  const name = await booking.locator('strong').innerText();
  await booking.getByRole('button', { name: '确认试驾' }).click();
  await confirm(bookings, '信息即将提交成功，是否提交');
  await confirm(bookings, '信息提交成功');
  await bookings.getByRole('button', { name: '返回' }).click();

  await menu.getByRole('button', { name: '试乘试驾' }).click();
  const list = screen('test_drive_list');
  await list.getByRole('button', { name: '新增试驾' }).click();
  const form = screen('apply_test_drive');
  await form.getByRole('button', { name: /^销售顾问.*李晓明/ }).waitFor();
  await form.getByRole('button', { name: /^预约单号/ }).click();
  await screen('appt_drive_select').getByText(name, { exact: true }).click();
  await expect.poll(() => form.getByLabel('客户姓名').inputValue()).toBe(name);
  await form.getByRole('button', { name: /^试驾车牌/ }).click();
  await form.getByRole('option').first().click();
  await form.getByLabel('驾训员').fill('孙立新');
  await form.getByLabel('起始里程').fill('12000');
  await form.getByRole('button', { name: '提交' }).click();
  await confirm(form, '信息提交成功！');

  await closed('zuv/views/test_drive/apply_test_drive');
  await list.locator('.entry').filter({ hasText: name }).first().click();
  await form.getByRole('button', { name: '试驾确认' }).click();
  // The form is read again under a cover. `click` waits until the cover has gone, `fill` would not.
  await form.getByLabel('终止里程').click();
  await form.getByLabel('终止里程').fill('12018');
  for (const slot of ['试驾协议书', '驾驶证', '人车合照', '试驾照']) {
    await form.getByRole('button', { name: slot, exact: true }).click();
    await form.getByText('拍照', { exact: true }).click();
    await takePhoto('牵引车');
    await form.getByRole('img', { name: slot }).waitFor();
  }
  await form.getByRole('button', { name: '完成试乘试驾' }).click();
  await confirm(form, '信息提交成功！');
  const evaluation = screen('test_drive_evaluate');
  await evaluation.getByText('由客户在预约中评价').waitFor();
  await evaluation.getByRole('button', { name: '返回' }).click();

  await list.getByRole('tab', { name: '待评价' }).click();
  // Another customer's test drive: the one above was booked, so its customer rates it in his booking.
  const completed = list.locator('.entry').filter({ hasNotText: name }).first();
  const other = await completed.locator('strong').innerText();
  await completed.click();
  await screen('test_drive_details').getByRole('button', { name: '客户评价' }).click();
  const stars = evaluation.getByRole('radio', { name: /3星$/ });
  await stars.first().waitFor();
  for (const star of await stars.all()) await star.click();
  const pad = evaluation.getByLabel('签名', { exact: true });
  await pad.scrollIntoViewIfNeeded();
  await signOn(pad);
  // The signature stays when the phone is turned on its side.
  await page.setViewportSize({ width: 780, height: 390 });
  await evaluation.getByRole('button', { name: '提交评价' }).click();
  await confirm(evaluation, '信息提交成功！');

  await page.setViewportSize({ width: 390, height: 780 });
  await list.getByRole('tab', { name: '已评价' }).click();
  await list.getByText(other, { exact: true }).click();
  const signature = screen('test_drive_details').getByRole('img', { name: '客户签名' });
  await expect.poll(() => signature.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0);
});
