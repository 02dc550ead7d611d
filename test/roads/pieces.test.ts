import { expect, test } from 'vitest';
import { confirm, fault, openScreen, road, signInDealer } from './browser';

road();

test('the parts of a long form scroll each by itself, and stay where they were left', async () => {
  await signInDealer();
  // "03" shows a stored appraisal.
  const form = await openScreen('usedcar/views/estimate/add_estimate', { openType: '03', VAsseBillno: 'PG20260002' });
  const parts = form.locator('.panels > div');
  const [truck, price] = [parts.nth(1), parts.nth(2)];
  const show = async (name: string) => {
    await form.getByRole('tab', { name }).click();
    await form.getByRole('tab', { name, selected: true }).waitFor();
  };
  const scrolled = () => Promise.all([truck, price].map((part) => part.evaluate(({ scrollTop }) => scrollTop)));
  await show('车辆');
  await truck.evaluate((part) => part.scrollTo(0, 150));
  await show('价格');
  expect(await scrolled()).toEqual([150, 0]);
  await show('车辆');
  expect(await scrolled()).toEqual([150, 0]);
});

test('a message that comes with a sheet lies over it, and can be confirmed', async () => {
  await signInDealer();
  const form = await openScreen('usedcar/views/customer/add_customer');
  await fault({ path: '/SysCommon/GetDictionaryByCode', refuse: '系统繁忙', times: 1 });
  await form.getByRole('button', { name: '信息来源' }).click();
  await form.getByRole('dialog').getByText('加载失败').waitFor();
  await confirm(form, '系统繁忙');
  await form.getByRole('button', { name: '重新加载' }).click();
  await form.getByRole('option', { name: '短视频' }).click();
  await form.getByRole('button', { name: '短视频' }).waitFor();
});
