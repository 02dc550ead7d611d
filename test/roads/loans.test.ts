import { expect, test } from 'vitest';
import { openScreen, page, road, screenOf, signInDealer } from './browser';

road();

test('a salesman works out a loan, shows the payments and finds it again the next time', async () => {
  await signInDealer();
  const open = () => openScreen('zuv/views/individual_combat/combat_loan_calculator');
  const form = await open();
  const price = form.getByLabel('车辆总价（万）');
  const type = async (name: string, text: string) => {
    await form.getByLabel(name).click();
    await page.keyboard.type(text);
  };
  // The interest rate is tapped too early, so the keys go to the price, which has to be filled in first.
  await type('客户月利率（%）', '35');
  expect(await price.inputValue()).toBe('35');
  await type('首付比例（%）', '30');
  // The number of months has to be chosen before the rate, so a tap on the rate offers it first.
  await form.getByLabel('客户月利率（%）').click();
  await form.getByText('36', { exact: true }).click();
  await type('客户月利率（%）', '0.5');
  await type('贴息前月利率（%）', '0.8');
  await form.getByRole('button', { name: '开始计算' }).click();

  const detail = screenOf('zuv/views/individual_combat/loan_calculator_detail');
  const last = detail.getByRole('row', { name: /^36 / });
  await last.scrollIntoViewIfNeeded();
  expect(await last.innerText()).toMatch(/0\.00$/);
  // At the table's last row, both heads are still in sight.
  for (const head of [detail.getByRole('columnheader', { name: '未还本金' }).last(), detail.getByText('月供(元)')])
    expect((await head.boundingBox())!.y).toBeGreaterThan(0);

  await detail.getByRole('button', { name: '返回' }).click();
  await page.goBack();
  await open();
  await expect.poll(() => price.inputValue()).toBe('35');
});
