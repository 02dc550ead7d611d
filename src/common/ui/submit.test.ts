import { signal } from '@preact/signals';
import { h } from 'preact';
import { expect, test, vi } from 'vitest';
import { done, lost, pending, refused, show } from '../../../test/driver';
import type { Scripted } from '../../../test/phone';
import { call } from '../requests';
import { settings } from '../settings';
import { leaveQuestion } from './leave';
import { Button, FieldRow } from './pieces';
import { submit } from './submit';

/** A form with one field, a question and an event for its opener. */
async function form(reply: Scripted) {
  settings.setHostUrl('service');
  const text = signal('');
  const steps: string[] = [];
  const send = () =>
    submit({
      checks: [
        [!text.value, '请输入原因描述'],
        [text.value.length > 4, '不能超过4个字'],
      ],
      question: '是否确认提交？',
      post: (quiet) => call<{ data: string }>('/Save', { text: text.value }, quiet),
      saved: ({ data }) => steps.push(`id ${data}`),
      done: '提交成功',
      after: () => steps.push('closed'),
      lost: () => steps.push('read again'),
    });
  const page = await show([h(FieldRow, { label: '原因', value: text }), h(Button, { onTap: send, children: '提交' })], {
    '/Save': reply,
  });
  return { page, text, steps, send };
}

test('checks in their order, the question, the text, and only then what follows', async () => {
  const { page, steps } = await form(done('7'));
  await page.tap('提交');
  expect(page.box).toBe('请输入原因描述');
  await page.tap('确定');
  await page.type('原因', '太长的原因');
  await page.tap('提交');
  expect(page.box).toBe('不能超过4个字');
  await page.tap('确定');
  await page.type('原因', '转出');
  await page.tap('提交');
  await page.tap('取消');
  expect(page.sent('/Save')).toEqual([]);
  await page.tap('提交');
  await page.tap('确定');
  expect([page.box, steps]).toEqual(['提交成功', ['id 7']]);
  await page.tap('确定');
  expect([page.sent('/Save'), steps]).toEqual([[{ text: '转出' }], ['id 7', 'closed']]);
});

test('while it runs, nothing is sent twice and nobody leaves', async () => {
  const { page, send, steps } = await form(pending);
  await page.type('原因', '转出');
  await page.tap('提交');
  await page.tap('确定');
  send();
  await page.back();
  expect([page.sent('/Save').length, page.phone.closed, page.toasts]).toEqual([1, [], ['正在提交，请稍候']]);
  page.phone.answer('/Save', done('7'));
  await page.wait();
  send();
  await page.tap('确定');
  expect([page.sent('/Save').length, steps, page.phone.backs]).toEqual([1, ['id 7', 'closed'], []]);
});

const unsure = '网络繁忙[timeout]，请稍后再试！ 服务器可能已经收到本次提交，请先核对，以免重复提交。';
test.each<[string, Scripted, string, string[]]>([
  ['refused', refused('数据已被修改'), '数据已被修改', []],
  ['lost', lost, unsure, ['read again']],
])('%s: it says so, keeps what was typed and can be sent again', async (_end, reply, told, then) => {
  const { page, text, steps } = await form(reply);
  await page.type('原因', '转出');
  await page.tap('提交');
  await page.tap('确定');
  expect([page.box, steps, text.value]).toEqual([told, [], '转出']);
  await page.tap('确定');
  expect(steps).toEqual(then);
  await page.tap('提交');
  await page.tap('确定');
  await page.tap('确定');
  expect(page.sent('/Save')).toHaveLength(2);
});

test('who leaves unsaved work is asked, one question at a time', async () => {
  const page = await show();
  const leave = vi.fn();
  let unsaved = true;
  const back = leaveQuestion(() => unsaved, '当前界面信息未提交，是否退出？', leave);
  back();
  back();
  await page.wait();
  expect(document.querySelectorAll('.box')).toHaveLength(1);
  await page.tap('取消');
  expect(leave).not.toHaveBeenCalled();
  back();
  await page.wait();
  await page.tap('确定');
  expect(leave).toHaveBeenCalledTimes(1);
  unsaved = false;
  back();
  await page.wait();
  expect(leave).toHaveBeenCalledTimes(2);
});
