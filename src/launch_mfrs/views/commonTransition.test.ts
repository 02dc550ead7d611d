import { createHash } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import { open } from '../../../test/driver';

const now = '2026-03-05T08:00:00.123';
const timestamp = new Date(now).getTime();
const signed = (key: string) =>
  `sign=${createHash('sha256')
    .update(timestamp + key)
    .digest('hex')}&timestamp=${timestamp}`;
const start = (menucode: string, records = {}) =>
  open('launch_mfrs/views/commonTransition', {}, { now, records, params: { menucode, menuname: '名称' } });

const office = { ORGTYPE: 'A10', PARENTID: '10', ORGNAMES: '甲,乙' };
const userOf = (...bussinessinfo: object[]) => ({ UserInfo_ZOR: { userinfo: { userid: '601' }, bussinessinfo } });

test.each([
  ['COMAPP-CJ-021', {}, `parts?${signed('practice-parts-key')}`, undefined],
  ['APP_ZR_DEALER_REMOTETOUR', userOf(), 'patrol?userId=601', undefined],
  ['APP_ZR_DEALER_REMOTETOUR', {}, 'patrol', undefined],
  ['APP_ZR_EPC_02', { UserInfo_EPC: { token: 't' } }, 'epc', { EPCUserInfo: '{"token":"t"}' }],
])('%s leads on to its page, and this window closes', async (menucode, records, address, params) => {
  const page = await start(menucode, records);
  expect(page.phone.opened).toMatchObject([
    { id: 'launch_mfrs/views/commonWebview', params: { webview_title: '名称', params } },
  ]);
  expect(page.phone.opened[0]?.params.webview_url).toBe(`${location.origin}/practice/outside/${address}`);
  expect(page.phone.closed).toEqual([undefined]);
});

test.each([
  ['nobody', [], ''],
  ['the head office', [office, { ...office, PARENTID: '0' }], '&userType=0'],
  [
    'a business office',
    [{ ORGTYPE: 'A10', PARENTID: '0' }, office, { ORGTYPE: 'B10' }],
    '&userType=1&organname=[甲,乙]',
  ],
  ['an office with one name', [{ ...office, ORGNAMES: '', BUSSINESSNAME: '丙' }], '&userType=1&organname=[丙]'],
])('the big-data dashboard learns of %s', async (_name, organisations, told) => {
  vi.stubGlobal('__WORKBENCH__', { BIBDOpenUrl: 'https://data.example/#/home', BIBDKey: 'key' });
  const page = await start('COMAPP-CJ-020', userOf(...organisations));
  expect(page.phone.opened[0]?.params.webview_url).toBe(`https://data.example/#/home?${signed('key')}${told}`);
  // The next test wants an installation without this address.
  vi.unstubAllGlobals();
});

test.each([
  ['COMAPP-CJ-020', {}, '请配置正确的URL'],
  ['APP_ZR_EPC_02', {}, '未获取到EPC用户信息'],
  ['APP_ZR_EPC_01', {}, '暂未处理此菜单'],
])('%s opens nothing when something is missing: the window says why and closes', async (menucode, records, toast) => {
  const page = await start(menucode, records);
  expect([page.toasts, page.phone.opened, page.phone.closed]).toEqual([[toast], [], [undefined]]);
});
