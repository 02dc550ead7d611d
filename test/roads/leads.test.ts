import type { Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { fault, road, screenOf, signInDealer } from './browser';

road();

const screen = (name: string) => screenOf(`zuv/views/clue/${name}` as ScreenId);

test('a lead is handed out, confirmed and gets its first plan, and the menu counts along', async () => {
  const menu = await signInDealer();
  const item = (name: string) => menu.getByRole('button', { name: new RegExp(`^${name}`) });
  const badge = async (name: string) => Number((await item(name).innerText()).match(/\d+/));
  const told = async (screen: string, text: string) => {
    const box = screenOf(`zuv/views/clue/${screen}` as ScreenId).getByRole('alertdialog');
    await box.getByText(text).waitFor();
    await box.getByRole('button', { name: '确定' }).click();
  };
  await expect.poll(() => badge('线索分配')).toBeGreaterThan(0);
  const waiting = await badge('线索分配');

  await item('线索分配').click();
  const pool = screen('dispatch_list');
  const nameOf = (lead: Locator) => lead.locator('strong').innerText();
  const name = await nameOf(pool.locator('.lead').first());
  const phone = await pool.locator('.lead').first().locator('.tel').innerText();
  await pool.getByText(name).first().click();
  await pool.getByRole('button', { name: '分配', exact: true }).click();
  await screen('dispatch_dispatch').getByRole('radio', { name: '刘敏' }).click();
  // The answer is lost though the service has heard: the second try can't hand the lead out again.
  await fault({ path: '/Clue/DispatchClues', lost: true, times: 1 });
  await screen('dispatch_dispatch').getByRole('button', { name: '确定' }).click();
  await told('dispatch_dispatch', '请先核对');
  await screen('dispatch_dispatch').getByRole('button', { name: '确定' }).click();
  await told('dispatch_dispatch', '请刷新后重试');
  await screen('dispatch_dispatch').getByRole('button', { name: '返回' }).click();
  await pool.getByText(`${waiting - 1}条`).waitFor();
  await pool.getByRole('button', { name: '返回' }).click();
  await expect.poll(() => badge('线索分配')).toBe(waiting - 1);

  await item('线索确认').click();
  const lead = screen('confirm_list').locator('.lead').filter({ hasText: phone });
  const open = await screen('confirm_list').locator('.lead').count();
  await lead.getByRole('button', { name: '有效' }).click();
  await told('confirm_list', '是否确认线索有效？');
  const plan = screen('follow_up_edit');
  await plan.getByRole('button', { name: /^邀约结果/ }).click();
  await plan.getByText('继续跟进').click();
  await plan.getByLabel('邀约内容').fill('周六到店看车');
  await plan.getByRole('button', { name: '提交' }).click();
  await told('follow_up_edit', '处理成功');
  await lead.waitFor({ state: 'detached' });
  await screen('confirm_list').getByRole('button', { name: '返回' }).click();
  await expect.poll(() => badge('线索确认')).toBe(open - 1);

  await item('线索跟进').click();
  await screen('follow_up_list')
    .locator('.lead')
    .filter({ hasText: phone })
    .getByRole('button', { name: '跟进' })
    .click();
  await screen('follow_up_view').getByText('周六到店看车').waitFor();
});
