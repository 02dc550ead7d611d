import { expect, test } from 'vitest';
import { done, lost, open } from '../../../test/driver';

const version = { VVERSION: '1.0.38', VCHECKINGFLAG: '0', VAPKURL: '', INSTORE: '0' };
const menu = [{ menusub: [{ nodename: '围栏', vshowtype: '2' }] }];
const signedIn = done({ userinfo: { userid: '7', bussinesscode: 'E01' }, bussinessinfo: [], menulist: menu });
const replies = {
  '/SysCommon/GetAppVersionInfo': done(version),
  '/SysCommon/BranchUserLogin': signedIn,
  '/SysCommon/CenterUserLogin': signedIn,
  '/SysCommon/RegPushDeviceToken': done(),
};
const vDeviceInfo = 'Made_P1_Android_14_uuid1_uuid1__zh-CN';

test.each([
  ['二网', '二网代码', '/SysCommon/BranchUserLogin', { vLogin: 'E01', vDeviceInfo, vPwd: 'Pass1' }, '0', 'Pass1'],
  // A centre has no password: what stands in the outlet's row is neither sent nor kept.
  ['备品中心', '备品中心代码', '/SysCommon/CenterUserLogin', { vLogin: 'E01', vDeviceInfo }, '1', ''],
])('%s signs in with what it has', async (tab, field, path, sent, netWorkIndex, kept) => {
  const page = await open('launch_branch/views/login_branch', replies);
  await page.type('密码', 'Pass1');
  await page.tap(tab);
  await page.type(field, 'e01');
  await page.tap('登录');
  expect(page.box).toBe('请先同意隐私协议的所有条款！');
  await page.tap('确定');
  await page.tap('已阅读并同意');
  await page.tap('登录');
  expect(page.sent(path)).toEqual([sent]);
  expect(page.phone.opened).toMatchObject([
    { id: 'launch_branch/views/main_page_branch', params: { netMode: '1', menulist: menu } },
  ]);
  const record = (key: string) => JSON.parse(page.phone.records.get(key)!);
  expect(record('Branch_Login_Info')).toMatchObject({ loginname: 'E01', netWorkIndex });
  expect(page.phone.secrets.get('Branch_Login_Info')).toBe(kept);
  expect(record('UserInfo_ZOR')).toMatchObject({ userinfo: { userid: '7' }, dealerList: '' });
});

test('an outlet needs its password', async () => {
  const page = await open('launch_branch/views/login_branch', replies);
  await page.type('二网代码', 'e01');
  await page.tap('登录');
  expect(page.box).toBe('请输入登录密码！');
});

test('without a line there is no way on, though the last user and his menu are stored', async () => {
  const last = { autologin: '1', loginname: 'E01', netWorkIndex: '0' };
  const page = await open(
    'launch_branch/views/login_branch',
    { '/SysCommon/GetAppVersionInfo': lost },
    {
      records: { User_Menu: menu, Branch_Login_Info: last },
      phone: { records: new Map([['Signed_In', 'Branch_Login_Info']]) },
    },
  );
  expect(page.box).toBe('网络繁忙[timeout]，请稍后再试！');
});
