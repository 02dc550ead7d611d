import { build, type Plugin, type Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { closed, confirm, openItem, openScreen, page, road, screenOf, signInDealer } from './browser';

/** The shell as a build with real services has it: what a phone lacks, it doesn't pretend. */
const realShell: Plugin = {
  name: 'real shell',
  async configurePreviewServer({ middlewares }) {
    const built = await build({
      configFile: false,
      logLevel: 'error',
      define: { __VERSION__: '"1.0.0"', __PRACTICE__: 'false' },
      oxc: { jsx: { runtime: 'automatic', importSource: 'preact' } },
      build: {
        write: false,
        rolldownOptions: { input: 'src/shell/main.ts', output: { codeSplitting: false } },
      },
    });
    const { code } = (built as Rolldown.RolldownOutput).output[0];
    middlewares.use((request, response, next) => {
      if (!/^\/assets\/main-.+js$/.test(request.url!)) return next();
      response.setHeader('Content-Type', 'text/javascript');
      response.end(code);
    });
  },
};
road({ plugins: [realShell] });

test('with real services, whose phone lacks something reads what helps, and goes on', async () => {
  const menu = await signInDealer();
  const outside = await openItem(menu, '线索平台', 'outside#');
  await outside.locator('#given').filter({ hasText: 'DEALER01' }).waitFor();
  await page.goBack();
  await menu.getByRole('button', { name: '线索分配' }).click({ trial: true });

  // He refuses his position at first. His browser shows no live picture, so the phone's own camera app takes the photo.
  await page.context().clearPermissions();
  const photos = await openScreen('crm/views/repairbill/uploadimg', { vBillNo: 'BX2026310029', vServiceType: '1' });
  const take = async () => {
    await photos.locator('.card', { hasText: '车辆正面' }).getByRole('button', { name: '添加照片' }).click();
    await page.getByRole('button', { name: '拍照', exact: true }).click();
  };
  await take();
  await page.getByText('允许定位').waitFor();
  await page.context().grantPermissions(['geolocation']);
  await take();
  const chosen = page.waitForEvent('filechooser');
  await page.getByText('打开手机相机').click();
  await (await chosen).setFiles('public/dealer.png');
  await page.getByRole('button', { name: '使用照片' }).click();
  await photos.locator('.photo img').waitFor();
  await photos.getByText('上传中').waitFor({ state: 'detached' });

  const form = await openScreen('zuv/views/business_opportunity/add_business_opportunity');
  await form.getByLabel('姓名').fill('王振东');
  await form.getByRole('button', { name: '通讯录' }).click();
  await confirm(screenOf('zuv/views/business_opportunity/phone_book'), '请直接输入手机号码');
  await page.goBack();
  await closed('zuv/views/business_opportunity/phone_book');
  expect(await form.getByLabel('姓名').inputValue()).toBe('王振东');
});
