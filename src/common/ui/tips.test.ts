import { expect, test } from 'vitest';
import { show } from '../../../test/driver';
import { Poptips, wtsPop } from './tips_pop';

/** A choice may carry more than the card shows, here `options`: it comes back whole. */
const ways = [
  { tag: '上传', message: '请拍摄行驶证照片！', btn: '拍照', options: { value: 'button1' } },
  { tag: '', message: '请填写不上传原因！', btn: '填写原因', options: { value: 'button2' } },
];

test('a card comes a moment after its cover, and only its own buttons close it', async () => {
  const page = await show();
  Poptips({ title: '整车', message: '<b>左前</b>' });
  await page.wait(390);
  expect([document.querySelectorAll('.error-maskOpa').length, page.text]).toEqual([1, '']);
  await page.wait(20);
  expect(page.text).toBe('整车<b>左前</b>');
  document.querySelector<HTMLElement>('.mask')!.click();
  await page.back();
  expect(page.text).not.toBe('');
  await page.tap('关闭');
  expect(document.querySelector('.error-maskOpa')).toBeNull();
});

test('each card answers for itself', async () => {
  const page = await show();
  const [first, second] = [wtsPop({ title: '一', data: ways }), wtsPop({ title: '二', data: ways, direction: true })];
  await page.wait();
  expect(['.select-btncon', '.select-btncon-more'].map((ways) => document.querySelectorAll(ways).length)).toEqual([
    1, 1,
  ]);
  await page.tap('上传请拍摄行驶证照片！拍照');
  expect(await second).toBe(ways[0]);
  expect(page.text).toContain('一');
  await page.tap('关闭');
  expect(await first).toBeNull();
});
