import { expect, test } from 'vitest';
import { closed, confirm, fault, openScreen, page, road, screenOf, signInDealer, takePhoto } from './browser';

road();

const screen = 'crm/views/repairbill/uploadimg';
/** A repair at the service station, which is type "1". */
const bill = { vBillNo: 'BX2026310029', vServiceType: '1' };
const upload = '/BillTest/RepairBillUploadPic';

test('a repair is photographed on a bad line, and goes on to its completion', async () => {
  await signInDealer();
  // When this board is there, the service has also told the app which photos a repair needs.
  await screenOf('crm/views/repairbill/board_outbill').getByText('救援中~~').waitFor();
  let photos = await openScreen(screen, bill);
  const add = (kind: string) =>
    photos.locator('.card', { hasText: kind }).getByRole('button', { name: '添加照片' }).click();
  const take = async (kind: string, picture: string) => {
    await add(kind);
    await page.getByRole('button', { name: '拍照', exact: true }).click();
    await takePhoto(picture);
  };
  const pictures = () => photos.locator('.photo img').count();
  await take('车辆正面', '牵引车');
  await fault({ path: upload, lost: true, times: 1 });
  await take('里程表', '载货车');
  await add('车辆二维码');
  await page.getByRole('button', { name: '车辆码 1' }).click();
  await expect.poll(pictures).toBe(3);
  await photos.getByText('上传中').first().waitFor({ state: 'detached' });

  await fault({ path: upload, cut: true });
  await take('故障部位', '夜间救援');
  await photos.getByText('是否存储到离线照片').waitFor();

  // The app is killed; the photo is still there.
  await page.reload();
  await fault({ path: upload, times: 0 });
  await screenOf('launch_dealer/views/login_dealer').getByLabel('密码').waitFor();
  photos = await openScreen(screen, bill);
  await photos.getByText('1 张照片还没有上传').waitFor();
  await photos.getByRole('button', { name: '重新上传' }).click();
  await photos.getByText('张照片还没有上传').waitFor({ state: 'detached' });
  await expect.poll(pictures).toBe(4);
  await photos.getByText('上传中').waitFor({ state: 'detached' });

  await photos.getByRole('button', { name: '上传照片' }).click();
  // As the question says, "取消" goes on to the next step.
  await photos.getByRole('button', { name: '取消' }).click();
  await confirm(photos, '信息提交成功');
  await closed(screen);
});
