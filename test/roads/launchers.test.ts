import type { FrameLocator } from 'playwright-core';
import { expect, test } from 'vitest';
import { confirm, fault, openItem, page, road, screenOf, signInAs } from './browser';

road();

const windows = () =>
  page
    .locator('.window:not(.is-spare) > iframe')
    .evaluateAll((frames) => frames.map((frame) => frame.getAttribute('title')));
const logOff = async (mine: FrameLocator) => {
  await mine.getByRole('button', { name: '退出登录' }).click();
  await page.getByRole('button', { name: '退出', exact: true }).click();
};

test("the maker's staff see what waits, visit the catalogue, and leave nothing open when they log off", async () => {
  const main = await signInAs('maker');
  await main.getByRole('button', { name: /^在途\s*[1-9]/ }).waitFor();
  await main.getByRole('button', { name: /^预订单\s*\d+$/ }).waitFor();
  const outside = await openItem(main, '配件目录', 'outside#');
  await outside.locator('#given').filter({ hasText: 'EPCUserInfo' }).waitFor();
  await screenOf('launch_mfrs/views/commonWebview').getByRole('button', { name: '返回' }).click();
  await main.getByRole('button', { name: '我的' }).click();
  await logOff(screenOf('launch_mfrs/views/mine'));
  await expect.poll(windows).toEqual(['launch_mfrs/views/login_mfrs']);
  // The form is filled for the next sign-in.
  const password = screenOf('launch_mfrs/views/login_mfrs').getByLabel('密码');
  await expect.poll(() => password.inputValue()).toBe('practice1');
});

test("the maker's menu of the last sign-in works from a cold start without a line", async () => {
  await signInAs('maker');
  // The app begins by asking for its version. When the line breaks there, it offers the last sign-in's menu.
  await fault({ path: '/SysCommon/GetAppVersionInfo', cut: true });
  await page.reload();
  await screenOf('launch_mfrs/views/login_mfrs').getByRole('button', { name: '确定' }).click();
  await fault({ path: '/SysCommon/GetAppVersionInfo', times: 0 });
  const main = screenOf('launch_mfrs/views/main_page_mfrs_new');
  await main.getByText('离线模式').waitFor();
  await main.getByRole('button', { name: '离线拍照' }).waitFor();
});

test('an outlet logs off, and signs in again after its answer got lost and after a refusal', async () => {
  const main = await signInAs('branch');
  await main.getByRole('button', { name: '电子围栏' }).waitFor();
  await main.getByRole('button', { name: '我的' }).click();
  await logOff(screenOf('launch_branch/views/mine'));
  await expect.poll(windows).toEqual(['launch_branch/views/login_branch']);
  const login = screenOf('launch_branch/views/login_branch');
  await login.getByRole('checkbox').check();
  const path = '/SysCommon/BranchUserLogin';
  for (const [wrong, said] of [
    [{ lost: true }, '网络繁忙'],
    [{ refuse: '账号已停用' }, '账号已停用'],
  ] as const) {
    await fault({ path, ...wrong });
    await login.getByRole('button', { name: '登录', exact: true }).click();
    await confirm(login, said);
  }
  await fault({ path, times: 0 });
  await login.getByRole('button', { name: '登录', exact: true }).click();
  await main.getByRole('button', { name: '电子围栏' }).waitFor();
});
