import { expect, test } from 'vitest';
import { done, open, refused } from '../../../test/driver';

const sending = '/SysCommon/GetVerificationCode';
const changing = '/SysCommon/GetBackUserLogin';

test('a code is sent once a minute and brings a new password', async () => {
  const page = await open('launch_mfrs/views/forget_password', {
    [sending]: done(),
    [changing]: refused('验证码错误'),
  });
  const refusal = async (button: string) => {
    await page.tap(button);
    const { box } = page;
    await page.tap('确定');
    return box;
  };
  expect(await refusal('发送验证码')).toBe('用户名不能为空');
  await page.type('用户名', 'chen01');
  await page.tap('发送验证码');
  expect([page.toasts, page.sent(sending)]).toEqual([['验证码发送成功'], [{ userName: 'CHEN01' }]]);
  await page.wait(1000);
  expect(page.find('秒后重发', 'button')).toMatchObject({ disabled: true, textContent: '59 秒后重发' });
  await page.wait(60000);
  expect(page.find('重新发送', 'button')).toMatchObject({ disabled: false });

  for (const [said, field, text] of [
    ['验证码不能为空', '验证码', '1234'],
    ['密码不能为空', '新密码', 'ab-c_12'],
    ['确认密码不能为空', '确认密码', 'abc_12'],
    ['密码长度必须大于6位', '新密码', 'abc_123'],
    ['两次新密码输入不一致，请重新输入', '确认密码', 'abc_123'],
  ] as const) {
    expect(await refusal('提交')).toBe(said);
    await page.type(field, text);
  }
  expect(await refusal('提交')).toBe('验证码错误');
  page.phone.replies[changing] = done();
  expect(await refusal('提交')).toBe('密码重置成功，请使用新密码登录。');
  expect(page.sent(changing).at(-1)).toEqual({ userName: 'CHEN01', resetPWD: 'ABC_123', confirmCode: '1234' });
  expect(page.phone.closed).toEqual([undefined]);
});
