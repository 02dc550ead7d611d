import { expect, test } from 'vitest';
import { done, lost, open, type Page } from '../../../test/driver';
import { testWrites } from '../../../test/writes';
import type { ScreenId } from '../windows';

testWrites([
  {
    path: '/SysCommon/SaveHeadPhotoInfo',
    screen: 'launch_dealer/views/my_head_photo',
    async act(page) {
      page.phone.shots = [{}];
      await page.tap('拍照');
      await page.tap('提交');
    },
    stored: { '/SysCommon/SaveHeadPhotoInfo': done({ headPhotoID: '7' }) },
    told: '头像上传成功！',
    fired: [['launch_dealer/views/mine', 'refreshHeadPhoto']],
    closes: true,
  },
]);

/** Nobody can look up how these ended. */
const unclear: [path: string, screen: ScreenId, act: (page: Page) => Promise<void>, told: string][] = [
  [
    '/SysCommon/SaveOpinionInfo',
    'launch_branch/views/feedback',
    async (page) => {
      await page.type('您的意见', '好用');
      await page.tap('提交');
      await page.tap('确定');
    },
    '您的意见可能已经送达，目前无法核对。',
  ],
  [
    '/SysCommon/GetVerificationCode',
    'launch_mfrs/views/forget_password',
    async (page) => {
      await page.type('用户名', 'MAKER01');
      await page.tap('发送验证码');
    },
    '验证码可能已经发出，请先查看手机。重新发送后，只有最新的验证码有效。',
  ],
  [
    '/SysCommon/GetBackUserLogin',
    'launch_mfrs/views/forget_password',
    async (page) => {
      await page.type('用户名', 'MAKER01');
      await page.type('验证码', '4711');
      await page.type('新密码', 'ABCDEF1');
      await page.type('确认密码', 'ABCDEF1');
      await page.tap('提交');
    },
    '密码可能已经修改，请先用新密码登录试试。',
  ],
];
test.each(unclear)('%s, sent but never answered: what is told', async (path, screen, act, told) => {
  const page = await open(screen, { [path]: lost });
  await act(page);
  expect(page.box).toBe(told);
  expect(page.sent(path)).toHaveLength(1);
});
