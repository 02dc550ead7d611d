import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { confirm, fault, openItem, openScreen, road, screenOf, signInAs } from './browser';

road();

const screen = (name: string) => screenOf(`zor/views/${name}` as ScreenId);

test("a dealer moves his fence after a refusal, and the maker's office finds the change", async () => {
  const dealer = await signInAs('dealer');
  const fence = await openItem(dealer, '电子围栏', 'zor/views/e_fence/e_fence');
  await fence.getByText('400 米').waitFor();
  await fence.getByRole('application', { name: '地图' }).click({ position: { x: 120, y: 90 } });
  await fence.getByRole('button', { name: '提交' }).click();
  await confirm(fence, '是否修改');
  await fence.getByPlaceholder('请输入变更原因').fill('大门改到北侧');
  await fault({ path: '/SysCommon/SaveEfenceInfo', refuse: '系统繁忙', times: 1 });
  await confirm(fence, '变更原因');
  await confirm(fence, '系统繁忙');
  // The user's reason is still in the box, and is sent once more.
  await confirm(fence, '变更原因');
  await fence.getByText('提交成功，请等待审核结果！').waitFor();

  await signInAs('maker');
  const changes = await openScreen('zor/views/e_fence/efence_change_list');
  await changes.getByText('大门改到北侧').click();
  // The fence's old address and the new one.
  await expect.poll(() => screen('e_fence/efence_change_detail').getByText('山东省济南市').count()).toBe(2);
});

test('an office follows a vehicle that has stopped for too long', async () => {
  await signInAs('maker');
  // "0": the vehicles with trouble.
  const shipments = await openScreen('zor/views/tracking_delivery/tracking_delivery_main', { cartype: '0' });
  await shipments.locator('.entry strong').first().click();
  await screen('tracking_delivery/tracking_delivery_detail').getByRole('button', { name: '运输地图' }).click();
  const map = screen('tracking_delivery/tracking_delivery_location');
  await map.getByText('停留时间：6.5小时').waitFor();
  await map.getByText(/^行驶里程/).waitFor();
  await map.getByRole('button', { name: '异常停留 2' }).click();
  await screen('tracking_delivery/tracking_delivery_exception').getByText('徐州市').waitFor();
});

test('an office goes from the counts of a stage to its vehicles', async () => {
  await signInAs('maker');
  await openScreen('zor/views/car_check/delivery_home');
  const stages = screen('car_check/delivery_statistics');
  await stages.getByRole('button', { name: /^待出基地/ }).click();
  await screen('car_check/delivery_dealer_list').locator('.entry').first().click();
  await screen('car_check/delivery_dealer_detail').getByRole('cell', { name: '待出基地' }).first().waitFor();
});
