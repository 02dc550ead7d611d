import { expect, test } from 'vitest';
import { open } from '../../../test/driver';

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
