import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { confirm, road, screenOf, signInAs } from './browser';

road();

test("an office's estimate is the sum of its dealers'", async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: '经营看板' }).click();
  await screenOf('bi/views/home').getByRole('tab', { name: '更多信息' }).click();
  const home = screenOf('bi/views/more/home');
  await home.getByRole('button', { name: 'AAK销量统计' }).click();
  const offices = screenOf('bi/views/more/sales_estimate_AAK');
  await offices.getByRole('tab', { name: '经销商预计' }).click();
  /** The first figures behind a row's name. */
  const figures = async (row: Locator) => (await row.locator('td').allTextContents()).slice(1, 4);
  const office = offices.getByRole('row', { name: '河北商代处' });
  // Both tabs list the offices; only the second one has this head.
  await offices.getByRole('columnheader', { name: '经销商' }).waitFor();
  await office.waitFor();
  const expected = await figures(office);
  await office.click();
  const dealers = screenOf('bi/views/more/dynasty');
  // The table's head says 合计 too.
  await expect.poll(() => figures(dealers.getByRole('row', { name: '合计' }).last())).toEqual(expected);
  expect(Number(expected[0])).toBeGreaterThan(0);
});

test('a user whose post has no payment statistics goes back to the menu', async () => {
  const main = await signInAs('dealer');
  const item = main.getByRole('button', { name: '来款统计' });
  await item.click();
  const entry = screenOf('bi/views/sum_statistics/commonTransition');
  await confirm(entry, '当前用户岗位不符，请联系管理员！');
  await item.click({ trial: true });
});
