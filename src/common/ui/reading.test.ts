import { h } from 'preact';
import { expect, test } from 'vitest';
import { show } from '../../../test/driver';
import { makeReading, Read } from './reading';

test('the newest reading counts; a failure leaves what stands there, unless that was changed', async () => {
  const answers: ((text: string | false) => void)[] = [];
  const taken: string[] = [];
  const reading = makeReading<string>(
    () => new Promise((answer) => answers.push(answer)),
    (text) => taken.push(text),
  );
  reading.load();
  const page = await show(h(Read<string>, { of: reading, children: (text) => `read ${text}` }));
  const answer = async (question: number, text: string | false) => {
    answers[question]!(text);
    await page.wait();
    return page.text;
  };
  expect(page.text).toBe('正在加载...');
  expect(await answer(0, false)).toBe('加载失败重新加载');
  page.find('重新加载').click();
  reading.load();
  expect(await answer(2, 'new')).toBe('read new');
  expect(await answer(1, 'old')).toBe('read new');
  reading.load();
  expect(await answer(3, false)).toBe('read new');
  reading.reload();
  expect(await answer(4, false)).toBe('加载失败重新加载');
  expect(taken).toEqual(['new']);
});
