import { expect, test } from 'vitest';
import type { ScreenId } from '../../src/common/windows';
import { amrToWav } from '../../src/shell/sound/amr';
import { closed, confirm, fault, openItem, page, road, screenOf, signInDealer, takePhoto } from './browser';

road({ withDevices: true });

const photoScreen = 'zuv/views/business_opportunity/collect_photo';
const noteScreen = 'zuv/views/business_opportunity/record_sound';
async function leave(id: ScreenId) {
  await screenOf(id).getByRole('button', { name: '返回' }).click();
  await closed(id);
}

test('a photo and a voice note of an opportunity are taken, kept on a bad line, stored, and there again later', async () => {
  const menu = await signInDealer();
  const list = await openItem(menu, '商机管理', 'zuv/views/business_opportunity/business_opportunity_list');
  await list.locator('.entry').first().click();
  const main = screenOf('zuv/views/business_opportunity/business_opportunity_main');

  const photos = screenOf(photoScreen);
  await main.getByRole('button', { name: '照片' }).click();
  await photos.getByRole('button', { name: '添加照片' }).click();
  await photos.getByText('无法识别证件车拍照').click();
  await photos.getByPlaceholder('请输入原因').fill('行驶证在路上淋湿');
  const upload = '/FileAbout/UploadAttachmentFile';
  await fault({ path: upload, cut: true });
  await photos.getByRole('button', { name: '储存' }).click();
  await takePhoto();
  await photos.getByText('上传失败').waitFor();
  await leave(photoScreen);
  await fault({ path: upload, times: 0 });
  await main.getByRole('button', { name: '照片' }).click();
  await photos.getByRole('button', { name: '重新上传' }).click();
  await photos.getByRole('button', { name: /上传中|上传失败/ }).waitFor({ state: 'detached' });
  await leave(photoScreen);
  await main.getByRole('button', { name: '照片' }).click();
  await photos.getByRole('button', { name: /行驶证在路上淋湿/ }).waitFor();
  await leave(photoScreen);

  const notes = screenOf(noteScreen);
  await main.getByRole('button', { name: '录音' }).click();
  await notes.getByRole('button', { name: '开始录音' }).click();
  await notes.locator('time', { hasText: '00:00:02' }).waitFor();
  await notes.getByRole('button', { name: '停止录音' }).click();
  await notes.getByPlaceholder('请输入录音名称').fill('到店沟通');
  await notes.getByRole('button', { name: '存储' }).click();
  await confirm(notes, '录音保存成功！');
  await leave(noteScreen);
  await main.getByRole('button', { name: '录音' }).click();
  // The recording's length is on the screen only while it is played.
  const length = notes.getByText(/\/00:00:\d\d/);
  const heard = length.waitFor();
  await notes.getByRole('button', { name: '播放到店沟通' }).click();
  await heard;
  await length.waitFor({ state: 'detached' });

  // To play the note, the phone has fetched it from the service. It holds what the microphone heard: beeps, and silence
  // between them.
  const sound = await page.evaluate(async (id) => {
    const screen = document.querySelector<HTMLIFrameElement>(`iframe[title="${id}"]`)!;
    const { files } = window.workbenchShell!.connect(screen.contentWindow!);
    const [name] = await files.list('_doc/audio');
    return [...new Uint8Array(await (await files.read(`_doc/audio/${name}`))!.arrayBuffer())];
  }, noteScreen);
  const wav = await amrToWav(new Blob([new Uint8Array(sound)]));
  // Behind the file's head of 44 bytes come 8000 samples a second. Of each tenth of a second the loudest one counts.
  const samples = new Int16Array(await wav.arrayBuffer(), 44);
  const tenths = Array.from({ length: 20 }, (_, at) => Math.max(...samples.subarray(at * 800, at * 800 + 800)));
  expect(Math.max(...tenths)).toBeGreaterThan(3000);
  expect(Math.min(...tenths)).toBeLessThan(300);
});
