import { expect, test, vi } from 'vitest';
import { fake } from '../../test/phone';
import { olderPushMessageReceive, pushMessageClick, pushMessageReceive } from './push';

test('a message becomes a notice, and a tap on it opens its page', () => {
  const counted = vi.fn();
  pushMessageReceive(counted);
  pushMessageClick();
  const payload = { vTitle: '新线索', vContent: '请跟进', vUrl: 'https://a.cn/x' };
  for (const sent of [payload, JSON.stringify(payload), { vTitle: 'x' }, 'no JSON', undefined])
    fake.push.receive({ type: 'receive', payload: sent });
  const notice = { title: '新线索', text: '请跟进', payload: JSON.stringify(payload) };
  expect([counted.mock.calls.length, fake.notices]).toEqual([5, [notice, notice]]);
  fake.platform = 'IOS';
  fake.push.receive({ type: 'click', payload });
  expect(counted).toHaveBeenCalledTimes(5);

  for (const tapped of [notice.payload, payload, { vUrl: 'javascript:alert(1)' }, 'no JSON', undefined, 7])
    fake.push.click({ payload: tapped });
  expect([fake.addresses, fake.toasts]).toEqual([['https://a.cn/x', 'https://a.cn/x'], ['推送消息格式错误']]);
});

test('the older messages carry title and text in one', () => {
  const counted = vi.fn();
  olderPushMessageReceive(counted);
  for (const message of [
    { content: '标题|正文|二' },
    { content: '正文' },
    { content: '标题|正文', payload: 'LocalMSG' },
    { aps: { alert: { title: 'T', body: 'B' } } },
  ])
    fake.push.receive(message);
  expect(fake.notices.map(({ title, text }) => [title, text])).toEqual([
    ['标题', '正文|二'],
    ['', '正文'],
    ['T', 'B'],
  ]);
  expect(counted).toHaveBeenCalledTimes(4);
});
