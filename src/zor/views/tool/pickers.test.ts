import { expect, test } from 'vitest';
import { open } from '../../../../test/driver';

const weeks = [
  { data_options: '1', text: '第1周' },
  { data_options: '2', text: '第2周' },
];
const july = { amountType: '201907', amountTypeName: '2019-07' };
test.each<[picker: 'select' | 'date', request: object, marked: string | undefined, tap: string, answer: object]>([
  ['select', { selectType: 'group_area', data: weeks, value: 1 }, '第1周', '第2周', { amountType: '2' }],
  ['select', { selectType: 'group_area', data: {} }, undefined, '西部', { amountType: '西部', amountTypeName: '西部' }],
  ['select', { selectType: 'group_week', data: {} }, undefined, '07月第3周', { amountType: '20190722' }],
  ['date', { name: '2019-07-08', type: 1 }, '8', '2019-07-19', { ...july, amounttypeDate: '20190719' }],
  ['date', { name: '' }, '20', '2019-07-01', { ...july, amounttypeDate: '20190701' }],
  ['date', { name: '2019-06', type: 2 }, '6月', '2019-07', { ...july, amounttypeDate: '20190701' }],
])('%s %o', async (picker, request, marked, tap, answer) => {
  const amountType = { ...request, pageId: 'asker' };
  const page = await open(`zor/views/tool/${picker}`, {}, { params: { amountType }, now: '2019-07-20T20:00:00' });
  expect(document.querySelector('.sui-active.sui-poppicker-item, .sui-active.sui-cur')?.textContent).toBe(marked);
  await page.tap(tap);
  const event = picker === 'date' ? 'setdate' : 'setAmountType';
  expect(page.phone.fired).toEqual([{ id: 'asker', event, detail: expect.objectContaining(answer) }]);
  expect(page.phone.closed).toHaveLength(1);
});

test('the last day that is offered is today', async () => {
  const params = { amountType: { name: '', pageId: 'asker' } };
  const page = await open('zor/views/tool/date', {}, { params, now: '2019-07-20T20:00:00' });
  page.find('2019-07-20');
  expect(() => page.find('2019-07-21')).toThrow();
});
