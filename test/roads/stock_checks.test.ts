import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { confirm, openItem, openScreen, road, screenOf, signInAs, takePhoto } from './browser';

road({ withDevices: true });

const view = (name: string) => screenOf(`zor/views/car_check/${name}` as ScreenId);

test("a dealer confirms a check and explains a missing vehicle; the maker's reviewer agrees", async () => {
  const dealer = await signInAs('dealer');
  const photos = view('review_submit_or_view');
  const check = await openItem(dealer, '库存盘点', 'zor/views/car_check/car_check2');
  await check.locator('.entry').first().waitFor();
  await check.getByRole('button', { name: '提交监控车盘点' }).click();
  await confirm(check, '确认提交本次盘点结果？');
  await confirm(check, '盘点成功！');

  const history = await openScreen('zor/views/car_check/car_check_dealer');
  await history.getByText('已盘点').waitFor();
  await history.getByRole('button', { name: /^异常 / }).click();
  const missing = history.locator('.entry').filter({ hasText: '异常照片' }).first();
  // Before the VIN stands a label that the user doesn't see.
  const vin = (await missing.locator('strong').innerText()).replace(/.*：\s*/s, '');
  await missing.getByRole('button', { name: '异常照片' }).click();
  await photos.getByText('审核驳回').waitFor();
  const before = await photos.locator('.photo-drop').count();
  await photos.getByRole('button', { name: '添加照片' }).click();
  await takePhoto();
  // A photo gets the cross that deletes it once it has been sent.
  await expect.poll(() => photos.locator('.photo-drop').count()).toBe(before + 1);
  await photos.getByRole('button', { name: '提交' }).click();
  await confirm(photos, '是否确认提交？');
  await photos.getByText('提交成功！').waitFor();

  await signInAs('maker');
  const home = await openScreen('zor/views/car_check/review_photos_dealer');
  await home.getByText('山东商代处').click();
  await view('review_photos_handelsvertretung').getByText('济南泉城重卡贸易').click();
  const vehicles = view('review_dealer_vin_list');
  await vehicles.getByText(vin).click();
  await expect.poll(() => photos.locator('.photo').count()).toBe(before + 1);
  await photos.getByRole('button', { name: '通过' }).click();
  await confirm(photos, '是否确认提交？');
  await confirm(photos, '提交成功！');
  await vehicles.getByText(vin).waitFor({ state: 'detached' });
});
