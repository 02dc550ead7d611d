import { expect, test } from 'vitest';
import { confirm, fault, openScreen, road, screenOf, signInAs } from './browser';

road();

test('the maker reads a letter closely and decides on it, though the answer gets lost', async () => {
  await signInAs('maker');
  // "1" is the maker's side, which decides.
  const list = await openScreen('crm/views/repairbill/attorney_list', { MenuParam: '{"vOprtType":"1"}' });
  const bill = list.locator('.entry', { hasText: 'BX2026410001' });
  await bill.getByRole('button', { name: '委托书', exact: true }).click();
  const check = screenOf('crm/views/repairbill/attorney_check');
  await check.getByRole('button', { name: '查看大图' }).click();
  const paper = check.locator('.preview img');
  await expect.poll(() => paper.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(1600);
  await check.getByRole('button', { name: '关闭' }).click();

  await fault({ path: '/BillTest/DealWTSBill', lost: true, times: 1 });
  await check.getByPlaceholder('请输入审批说明').fill('内容完整');
  await check.getByRole('button', { name: '审核通过' }).click();
  await check.getByRole('button', { name: '确定' }).click();
  await confirm(check, '审核通过');
  await bill.getByText('委托书审核通过').waitFor();
});
