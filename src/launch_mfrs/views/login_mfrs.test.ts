import { expect, test } from 'vitest';
import { done, lost, open } from '../../../test/driver';
import { build } from '../../common/build_settings';

const version = { VVERSION: '1.0.38', VCHECKINGFLAG: '0', VAPKURL: 'https://store/app.apk', INSTORE: '0' };
const menu = [{ menusub: [{ nodename: '看板', vshowtype: '2' }] }];
const signedIn = (platform: string) =>
  done(
    { userinfo: { userid: '6', loginusername: 'CHEN', platform }, bussinessinfo: [{ ORGTYPE: 'A10' }], menulist: menu },
    [{ vdid: '2001' }],
  );
const replies = {
  '/SysCommon/GetAppVersionInfo': done(version),
  '/SysCommon/UserLogin': signedIn('ZOR'),
  '/SysCommon/RegPushDeviceToken': done(),
};
const start = (more = {}, given = {}) => open('launch_mfrs/views/login_mfrs', { ...replies, ...more }, given);

test('staff sign in and go on to the menu; the diagnosis kit hears of them', async () => {
  const page = await start();
  for (const [said, field, text] of [
    ['请输入登录用户名！', '用户名', 'chen中'],
    ['请输入密码！', '密码', 'Secret1密'],
  ] as const) {
    await page.tap('登录');
    expect(page.box).toBe(said);
    await page.tap('确定');
    await page.type(field, text);
  }
  await page.tap('登录');
  expect(page.sent('/SysCommon/UserLogin')).toEqual([
    { vLogin: 'CHEN', vPwd: 'Secret1', vDeviceInfo: 'Made_P1_Android_14_uuid1_uuid1__zh-CN' },
  ]);
  expect(page.phone.opened).toMatchObject([
    { id: 'launch_mfrs/views/main_page_mfrs_new', params: { netMode: '1', menulist: menu } },
  ]);
  expect(page.phone.diagnosed).toEqual([{ action: 'sdkLogin', facts: [build.AndroidDUVMfsAppid, 'CHEN'] }]);
  const { records } = page.phone;
  expect(JSON.parse(records.get('UserInfo_ZOR')!)).toMatchObject({
    userinfo: { userid: '6' },
    bussinessinfo: [{ ORGTYPE: 'A10' }],
    dealerList: [{ vdid: '2001' }],
  });
  expect([...records.values()].join()).not.toContain('Secret1');
});

test.each([
  ['the same account keeps its field-sales user, though the reply brings none', 'CHEN', true],
  ['another account finds none of the former', 'OTHER', false],
])('%s', async (_name, loginname, kept) => {
  const records = {
    Login_Info: { autologin: '1', loginname },
    System_UserInfo: { userid: '6' },
    UserInfo_ZOR: { userinfo: { userid: '1' } },
    selectedDate: '2026-01-05',
    'cache.storagelist_res': [],
  };
  const page = await start({ '/SysCommon/UserLogin': signedIn('ZUV') }, { records });
  await page.type('用户名', 'CHEN');
  await page.type('密码', 'x');
  await page.tap('登录');
  expect(page.phone.opened).toHaveLength(1);
  const left = ['UserInfo_ZOR', 'selectedDate', 'cache.storagelist_res'].map((key) => page.phone.records.has(key));
  expect(left).toEqual([kept, false, false]);
});

test('a menu without rights keeps the user here', async () => {
  const empty = done({ userinfo: { platform: 'ZOR' }, menulist: [] });
  const page = await start({ '/SysCommon/UserLogin': empty });
  await page.type('用户名', 'CHEN');
  await page.type('密码', 'x');
  await page.tap('登录');
  expect(page.box).toBe('没有获取到您的功能授权信息，请联系管理员对您进行授权后，再登录APP！');
  expect(page.phone.opened).toEqual([]);
});

test('an upgrade that could not be loaded is told in a box', async () => {
  const demanded = done({ ...version, VVERSION: '1.0.40' });
  const page = await start({ '/SysCommon/GetAppVersionInfo': demanded, '/app.apk': lost });
  expect(page.box).toBe('版本更新任务失败！0');
});
