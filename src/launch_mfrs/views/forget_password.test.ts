import { expect, test } from 'vitest';
import { done, open } from '../../../test/driver';

test('a new password is set with the code, and another code waits a minute', async () => {
  const replies = { '/SysCommon/GetVerificationCode': done(), '/SysCommon/GetBackUserLogin': done() };
  const page = await open('launch_mfrs/views/forget_password', replies);
  await page.type('用户名', 'maker-01');
  await page.tap('发送验证码');
  await page.wait(1000);
  expect(page.text).toContain('59 秒后重发');
  await page.type('验证码', '4711');
  await page.type('新密码', 'abcdef');
  await page.type('确认密码', 'abcdef');
  await page.tap('提交');
  expect(page.box).toBe('密码长度必须大于6位');
  await page.tap('确定');
  await page.type('新密码', 'abcdef1');
  await page.type('确认密码', 'abcdef1');
  await page.tap('提交');
  expect(page.sent('/SysCommon/GetBackUserLogin')).toEqual([
    { userName: 'MAKER01', resetPWD: 'ABCDEF1', confirmCode: '4711' },
  ]);
  await page.tap('确定');
  expect(page.phone.closed).toEqual([undefined]);
  await page.wait(60000);
  expect(page.text).toContain('重新发送');
});
