import { expect, test } from 'vitest';
import { done, open } from '../../../test/driver';

const item = (nodename: string, more = {}) => ({
  nodename,
  platform: 'ZOR',
  nodecode: `N-${nodename}`,
  transcode: `T-${nodename}`,
  vpageurl: '../../zor/views/page.html',
  vpageparams: '{"a":1}',
  tdsloginname: 'E01',
  ...more,
});
const replies = {
  '/SysCommon/GetMessageCountDealer': done({ nCount: 3 }),
  '/SysCommon/GetSpanerImage': done(null, []),
  '/SysCommon/SaveUILog': done(),
  '/FileAbout/DownloadAttachmentFile': done(),
};
const start = (...menusub: object[]) =>
  open('launch_branch/views/main_page_branch', replies, { params: { netMode: '1', menulist: [{ menusub }] } });

test('items open at once, whatever became of the field-sales login, and learn no more than they need', async () => {
  const page = await start(item('围栏'), item('活动'));
  expect(page.phone.preloaded).toMatchObject([{ params: { vPageMode: '1', UserNameArray: ['E01'] } }]);
  await page.hear('getZORUserCallBack', { Status: '3', ErrMsg: '网络异常' });
  await page.hear('doRefreshRepairTips', [{ vTransCode: 'T-围栏', nNum: 2 }]);
  await page.tap('围栏2');
  expect(page.sent('/SysCommon/SaveUILog')).toEqual([{ menucode: 'N-围栏', menuname: '围栏' }]);
  expect(page.phone.opened.map(({ params }) => params)).toEqual([
    { MenuParam: '{"a":1}', PageMode: '1', parent_id: page.phone.id },
  ]);
});

test('a menu’s only item waits for its tap; one that is bound to another phone says so', async () => {
  const page = await start(item('报修', { platform: 'CRM', vavailableflag: '1', vpageurl: '' }));
  expect(page.box).toBe('');
  await page.tap('报修');
  expect(page.box).toBe('您使用新手机操作【报修】，请联系管理员将原注册信息删除！');
});
