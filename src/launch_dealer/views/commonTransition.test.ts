import { expect, test } from 'vitest';
import { open } from '../../../test/driver';

const start = (menucode: string, records = {}) =>
  open('launch_dealer/views/commonTransition', {}, { params: { menucode, menuname: '名称' }, records });

test.each([
  [
    'APP_ZR_RAVEV_01',
    { System_UserInfo: { companyid: '7', usercode: 'U1' } },
    'leads?nicheEntry=2&dealerId=7&sellerCode=U1',
    undefined,
  ],
  [
    'APP_ZR_RAVEV_01',
    { System_UserInfo: { companyid: '7', usercode: '' } },
    'leads?nicheEntry=2&dealerId=7',
    undefined,
  ],
  ['DLRAPP-CUS-006', {}, 'show', undefined],
  ['APP_ZR_EPC_01', { UserInfo_EPC: { userinfo: 't' } }, 'epc', { token: 't' }],
])('%s leads on to its page, and this window closes', async (menucode, records, address, params) => {
  const page = await start(menucode, records);
  expect(page.phone.opened).toMatchObject([
    { id: 'launch_dealer/views/commonWebview', params: { webview_title: '名称', params } },
  ]);
  expect(page.phone.opened[0]?.params.webview_url).toBe(`${location.origin}/practice/outside/${address}`);
  expect(page.phone.closed).toEqual([undefined]);
});

test('without a catalogue user nothing opens', async () => {
  const page = await start('APP_ZR_EPC_01');
  expect([page.toasts, page.phone.closed, page.phone.opened]).toEqual([['未获取到EPC用户信息'], [undefined], []]);
});

test('for a code without a page nothing opens, and this window closes when the user has read so', async () => {
  // Every object has a `toString`: the list of pages must not take it for one of its codes.
  const page = await start('toString');
  expect([page.box, page.phone.closed]).toEqual(['暂未处理此菜单', []]);
  await page.tap('确定');
  expect([page.phone.closed, page.phone.opened]).toEqual([[undefined], []]);
});
