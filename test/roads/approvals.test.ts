import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { closed, confirm, fault, openItem, page, road, screenOf, signInAs } from './browser';

road();

const screen = (name: string) => screenOf(`zrx/views/${name}` as ScreenId);
const exactly = (text: string) => ({ name: text, exact: true });

test('a pre-order is approved once, though the line breaks; list and badge follow', async () => {
  const menu = await signInAs('maker');
  const item = menu.getByRole('button', { name: '预订单' });
  const badge = async () => Number(await item.locator('.badge').innerText());
  await item.locator('.badge').waitFor();
  const before = await badge();
  const list = await openItem(menu, '预订单', 'zrx/views/pre_order_list');
  const waiting = list.locator('.card', { has: list.getByRole('heading', exactly('待审核')) });
  await expect.poll(() => waiting.locator('.entry').count()).toBe(before);
  const first = waiting.locator('.entry').first();
  const amount = await first.locator('.asked b').innerText();
  await first.click();

  const detail = screen('pre_order_detail');
  await detail.getByText(amount).first().waitFor();
  await detail.getByLabel('审核意见').fill('同意，按计划排产');
  // The service approves the order, but its answer is lost: the phone finds out by itself.
  await fault({ path: '/ZRXService/auditOrCancelOrder', lost: true, times: 1 });
  await detail.getByRole('button', { name: '审核通过' }).click();
  await confirm(detail, '审核成功！');

  await expect.poll(() => waiting.locator('.entry').count()).toBe(before - 1);
  const approved = list.locator('.card', { has: list.getByRole('heading', exactly('已审核')) });
  await approved.locator('.entry', { hasText: amount }).first().waitFor();
  await list.getByRole('button', { name: '返回' }).click();
  await expect.poll(badge).toBe(before - 1);
});

test('a claim climbs a level, and its approver takes that back', async () => {
  const menu = await signInAs('maker');
  const list = await openItem(menu, '重大索赔', 'zrx/views/major_claims_list');
  await list.locator('.entry', { hasText: '待一级审核' }).first().click();
  const detail = screen('major_claims_detail');
  await detail.getByLabel('审核备注').fill('属实');
  await detail.getByRole('button', exactly('审核')).click();
  await page.getByText('审核处理成功！').waitFor();
  await page.getByRole('button', exactly('否')).click();
  await detail.getByText('待二级审核').waitFor();
  await detail.getByRole('button', { name: '取消处理' }).click();
  await page.getByRole('button', exactly('是')).click();
  await closed('zrx/views/major_claims_detail');
  await list.locator('.entry', { hasText: '待一级审核' }).first().waitFor();
});

test('an office compares what an application wants built, and audits it', async () => {
  const menu = await signInAs('maker');
  const list = await openItem(menu, '生产申请', 'zrx/views/produceApply_list');
  const waiting = list.locator('.entry', { hasText: '提交' });
  await waiting.first().waitFor();
  const count = await waiting.count();
  await waiting.first().click();
  const detail = screen('produceApply_detail');
  await detail.getByRole('button', { name: '配置对比' }).click();
  await screen('produceApply_config_detail').getByText('液力缓速器').waitFor();
  await screen('produceApply_config_detail').getByRole('button', { name: '返回' }).click();
  await detail.getByRole('button', { name: '审核通过' }).click();
  await confirm(detail, '审核成功！');
  await expect.poll(() => waiting.count()).toBe(count - 1);
});
