import { expect, test } from 'vitest';
import { confirm, openItem, openScreen, road, screenOf, signInAs, takePhoto } from './browser';

road({ withDevices: true });

test('an office passes a plan, and its dealer sees it', async () => {
  await signInAs('maker');
  const reviews = await openScreen('zor/views/market_activity/market_activitycheck');
  const waiting = reviews.locator('.entry').filter({ hasText: '济南泉城' }).filter({ hasText: '待审核' });
  const number = /HD\d+/.exec(await waiting.first().innerText())![0];
  await waiting.first().click();
  const detail = screenOf('zor/views/market_activity/market_check_detail');
  await detail.getByText(number).waitFor();
  await detail.getByRole('button', { name: '通过' }).click();
  await detail.getByRole('button', { name: '确定' }).click();
  await detail.getByText('审核成功！').waitFor();

  const dealer = await signInAs('dealer');
  const plans = await openItem(dealer, '市场活动', 'zor/views/market_activity/market_active_list');
  await plans.getByLabel('请输入计划编号').fill(number.toLowerCase());
  await plans.getByRole('button', { name: '查询' }).click();
  await expect.poll(() => plans.locator('.entry').allInnerTexts()).toEqual([expect.stringMatching(/审核通过/)]);
});

test('a dealer photographs his shop and hands it in', async () => {
  const shop = await openItem(await signInAs('dealer'), '店面检核', 'zor/views/shop_check/one_network');
  const card = shop.locator('.card').filter({ hasText: '停车区标识' });
  await card.getByRole('button', { name: '添加照片' }).click();
  await takePhoto();
  await card.getByText('停车区标识 1/1').waitFor();
  // The photo gets its button to delete it only when it has been sent.
  await card.locator('.photo-drop').waitFor();
  await card.getByRole('button', { name: '提交' }).click();
  await shop.getByRole('button', { name: '确定' }).click();
  await confirm(shop, '信息提交成功');
  await card.getByText('待审核').waitFor();
});
