import { expect, test } from 'vitest';
import { done, lost, open, refused } from '../../../test/driver';

const version = { VVERSION: '1.0.38', VCHECKINGFLAG: '0', VAPKURL: 'https://store/app.apk', INSTORE: '0' };
const start = (replies: Record<string, any>) => open('launch_mfrs/views/login_start', replies);

test.each([
  ['the newest version', done(version), []],
  ['no line: the sign-in knows the way on', lost, ['网络繁忙[timeout]，请稍后再试！']],
  ['a refused check, which the sign-in repeats', refused('维护中'), ['维护中']],
])('the app opens its sign-in after %s', async (_name, reply, toasts) => {
  const page = await start({ '/SysCommon/GetAppVersionInfo': reply });
  expect(page.phone.opened.map(({ id }) => id)).toEqual(['launch_mfrs/views/login_mfrs']);
  expect([page.toasts, page.phone.closed]).toEqual([toasts, [undefined]]);
});

test('an upgrade comes before the sign-in; one that fails can be tried again', async () => {
  const demanded = done({ ...version, VVERSION: '1.0.40' });
  const page = await start({ '/SysCommon/GetAppVersionInfo': demanded, '/app.apk': lost });
  expect(page.phone.alerts).toEqual(['版本更新任务失败:0']);
  // This time the user leaves the app instead.
  page.phone.answers = [1];
  await page.tap('重新检查版本');
  expect([page.phone.closed, page.phone.opened]).toEqual([['app'], []]);
});
