import { signal } from '@preact/signals';
import { h } from 'preact';
import { expect, test, vi } from 'vitest';
import { done, lost, pending, refused, show } from '../../../test/driver';
import type { Scripted } from '../../../test/phone';
import { type CallOptions, callPath, type Reply } from '../requests';
import { settings } from '../settings';
import { leaveQuestion } from './leave';
import { Button, FieldRow } from './pieces';
import { findIn, submit, type Write } from './submit';

/** A form with one field, a question and an event for its opener. */
async function form(reply: Scripted, look: Write<Reply>['look'] = 'send again') {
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
      post: (quiet) => callPath('/Save', { text: text.value }, quiet),
      look,
      needs: ({ data }) => data,
      reread: () => steps.push('read again'),
      saved: ({ data }) => steps.push(`id ${data}`),
      changed: () => steps.push('told'),
      done: '提交成功',
      after: () => steps.push('closed'),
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
  expect([page.box, steps]).toEqual(['提交成功', ['id 7', 'told']]);
  await page.tap('确定');
  expect([page.sent('/Save'), steps]).toEqual([[{ text: '转出' }], ['id 7', 'told', 'closed']]);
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
  expect([page.sent('/Save').length, steps, page.phone.backs]).toEqual([1, ['id 7', 'told', 'closed'], []]);
});

/** Types a reason, submits it, and waits until the end is known or given up. */
async function submitReason({ page }: Awaited<ReturnType<typeof form>>) {
  await page.type('原因', '转出');
  await page.tap('提交');
  await page.tap('确定');
  await page.wait(8000);
}
const look = (quiet: CallOptions) => findIn(callPath('/List', {}, quiet), ({ datalist }) => datalist?.[0]);
const listed = done(null, [{ data: '7' }]);
const success = ['id 7', 'told', 'closed'];

test.each<{ end: string; reply: Scripted; list: Scripted; told: string; steps: string[] }>([
  { end: 'refused', reply: refused('已被修改'), list: listed, told: '已被修改', steps: ['read again', 'told'] },
  { end: 'lost, but there', reply: lost, list: listed, told: '提交成功', steps: success },
  { end: 'answered without its id', reply: done(), list: listed, told: '提交成功', steps: success },
  { end: 'lost, and not there', reply: lost, list: done(null, []), told: '服务器没有收到这次提交', steps: [] },
])('$end: "$told"', async ({ reply, list, told, steps }) => {
  const it = await form(reply, look);
  it.page.phone.replies['/List'] = list;
  await submitReason(it);
  expect(it.page.box).toContain(told);
  await it.page.tap('确定');
  expect([it.steps, it.text.value, it.page.sent('/Save').length]).toEqual([steps, '转出', 1]);
});

test('while nobody can tell, the next tap looks first, and sends only what is not there', async () => {
  const it = await form(lost, look);
  const { page, steps } = it;
  page.phone.replies['/List'] = lost;
  await submitReason(it);
  expect([page.box, page.sent('/List').length]).toEqual([expect.stringContaining('还不能确定'), 3]);
  await page.tap('确定');
  page.phone.replies['/List'] = done(null, []);
  await submitReason(it);
  expect([page.sent('/Save').length, steps]).toEqual([2, ['told']]);
  await page.tap('确定');

  page.phone.replies['/List'] = lost;
  await submitReason(it);
  await page.tap('确定');
  page.phone.replies['/List'] = listed;
  await submitReason(it);
  await page.tap('确定');
  expect([page.sent('/Save').length, steps]).toEqual([3, ['told', 'told', ...success]]);
});

test('what may be sent twice is sent until it gets through', async () => {
  const replies = [lost, lost, done('7')];
  const it = await form(() => replies.shift()!);
  await submitReason(it);
  expect([it.page.box, it.page.sent('/Save').length]).toEqual(['提交成功', 3]);
  await it.page.tap('确定');
});

test('where nobody can look, the user reads what is unknown, and is asked before he sends it again', async () => {
  const it = await form(lost, { unclear: '优惠券可能已经核销。' });
  const { page } = it;
  await submitReason(it);
  expect(page.box).toBe('优惠券可能已经核销。');
  await page.tap('确定');
  await submitReason(it);
  expect([page.box, page.sent('/Save').length]).toEqual(['优惠券可能已经核销。 仍要再次提交吗？', 1]);
  page.phone.replies['/Save'] = done('7');
  await page.tap('确定');
  expect([page.box, page.sent('/Save').length]).toEqual(['提交成功', 2]);
  await page.tap('确定');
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
