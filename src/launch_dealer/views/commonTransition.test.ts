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

test('without a catalogue user, and for a code without a page, nothing opens', async () => {
  const page = await start('APP_ZR_EPC_01');
  expect([page.toasts, page.phone.closed, page.phone.opened]).toEqual([['未获取到EPC用户信息'], [undefined], []]);

  // Every object has a `toString`: the list of pages must not take it for one of its codes.
  const other = await start('toString');
  // The first window has closed already; this one closes when the user has read the box.
  expect([other.box, other.phone.closed.length]).toEqual(['暂未处理此菜单', 1]);
  await other.tap('确定');
  expect([other.phone.closed.length, other.phone.opened]).toEqual([2, []]);
});

test('the page of the web gets its whole address encoded, and both close together', async () => {
  const page = await open(
    'launch_dealer/views/commonWebview',
    {},
    {
      params: { webview_url: 'https://a.example/?o=[甲]&b=%E4%B9%99#c', webview_title: '名称', params: { token: 't' } },
    },
  );
  expect(page.phone.opened).toMatchObject([
    { id: 'https://a.example/?o=%5B%E7%94%B2%5D&b=%E4%B9%99#c', params: { token: 't' } },
  ]);
  expect(page.phone.closed).toEqual([undefined]);
});
