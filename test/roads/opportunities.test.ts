import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { openItem, page, road, screenOf, signInDealer } from './browser';

road();

const screen = (name: string) => screenOf(`zuv/views/business_opportunity/${name}` as ScreenId);
const openList = async () => {
  const menu = await signInDealer();
  return openItem(menu, '商机管理', 'zuv/views/business_opportunity/business_opportunity_list');
};

test('from the list into an opportunity, to a picker, and back past unsaved changes', async () => {
  const list = await openList();
  await list.getByRole('tab', { name: '50%' }).click();
  const first = list.locator('.entry').first();
  // The customer's level stands before his name.
  const name = (await first.locator('strong').innerText()).split(/\s+/)[1]!;
  await first.click();

  const main = screen('business_opportunity_main');
  await main.getByText(name).waitFor();
  const form = screen('add_business_opportunity');
  const power = form.getByRole('button', { name: /^发动机功率/ });
  await power.click();
  await screen('enginepower_list').getByText('300马力').click();
  await expect.poll(() => power.innerText()).toContain('300马力');

  await main.getByRole('button', { name: '返回' }).click();
  await form.getByText('当前界面信息未提交，是否退出？').waitFor();
  await form.getByRole('button', { name: '取消' }).click();
  await page.goBack();
  await form.getByRole('button', { name: '确定' }).click();
  await first.click({ trial: true });
});

test('a new opportunity takes number and address from the phone and the map', async () => {
  const list = await openList();
  await list.getByRole('button', { name: '新增商机' }).click();
  const form = screen('add_business_opportunity');
  await form.getByRole('button', { name: '通讯录' }).click();
  const book = screen('phone_book');
  // A finger on a letter leads to its people, and doesn't choose the one beside it.
  await book
    .locator('.letter-bar')
    .getByText('L')
    .tap({ position: { x: 4, y: 8 } });
  await book.getByPlaceholder('请输入客户姓名/电话').fill('ljj');
  await book.getByRole('button', { name: '电话1-138 1000 1000' }).click();
  await expect.poll(() => form.getByLabel('手机号码').inputValue()).toBe('13810001000');
  expect(await form.getByLabel('姓名', { exact: true }).inputValue()).toBe('李建军');

  const region = form.getByRole('button', { name: /^省市县/ });
  await region.click();
  for (const choice of ['山东省', '济南市', '历下区']) await form.getByRole('dialog').getByText(choice).click();
  const street = form.getByLabel('详细地址');
  await street.fill('解放路 1 号');
  await form.getByRole('button', { name: '地图选点' }).click();
  const map = screen('map_show');
  await map.getByText('山东省 济南市 历下区').waitFor();
  await map.getByRole('application').click({ position: { x: 60, y: 60 } });
  await map.getByText('暂无街道信息').waitFor();
  const chosen = await map.getByRole('button', { name: /^省市县/ }).innerText();
  await map.getByRole('button', { name: '确定' }).click();
  await expect.poll(() => region.innerText()).toContain(chosen.split(/\s/).at(-1));
  // The map knows no street there, so the one that was typed has gone.
  expect(await street.inputValue()).toBe('');
});
