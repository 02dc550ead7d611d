import { expect, test } from 'vitest';
import { done, lost, open, type Page } from '../../../test/driver';
import type { ScreenId } from '../windows';

const version = done({ VVERSION: '1.0.38', VCHECKINGFLAG: '0', VAPKURL: '', INSTORE: '0' });

/** `stored`: what the services answer from then on, when the write was stored. */
const writes: [path: string, screen: ScreenId, act: (page: Page) => Promise<void>, stored: object, told: string][] = [
  [
    '/SysCommon/SaveHeadPhotoInfo',
    'launch_dealer/views/my_head_photo',
    async (page) => {
      await page.tap('拍照');
      await page.tap('提交');
    },
    { '/SysCommon/SaveHeadPhotoInfo': done({ headPhotoID: '7' }) },
    '头像上传成功！',
  ],
  [
    '/SysCommon/SaveOpinionInfo',
    'launch_branch/views/feedback',
    async (page) => {
      await page.type('您的意见', '好用');
      await page.tap('提交');
      await page.tap('确定');
    },
    {},
    '您的意见可能已经送达，目前无法核对。',
  ],
  [
    '/SysCommon/GetVerificationCode',
    'launch_mfrs/views/forget_password',
    async (page) => {
      await page.type('用户名', 'MAKER01');
      await page.tap('发送验证码');
    },
    {},
    '验证码可能已经发出，请先查看手机。重新发送后，只有最新的验证码有效。',
  ],
  [
    '/SysCommon/GetBackUserLogin',
    'launch_mfrs/views/forget_password',
    async (page) => {
      for (const [field, text] of [
        ['用户名', 'MAKER01'],
        ['验证码', '4711'],
        ['新密码', 'ABCDEF1'],
        ['确认密码', 'ABCDEF1'],
      ] as const)
        await page.type(field, text);
      await page.tap('提交');
    },
    {},
    '密码可能已经修改，请先用新密码登录试试。',
  ],
];
test.each(writes)('%s, stored but never answered: what is told', async (path, screen, act, stored, told) => {
  const page = await open(
    screen,
    {
      '/SysCommon/GetAppVersionInfo': version,
      [path]: () => {
        Object.assign(page.phone.replies, stored);
        return lost;
      },
    },
    { phone: { shots: [{}] } },
  );
  await act(page);
  expect(page.box).toBe(told);
  // Where a second sending does no harm, the write was sent again to find out how it ended.
  expect(page.sent(path)).toHaveLength(path in stored ? 2 : 1);
});
