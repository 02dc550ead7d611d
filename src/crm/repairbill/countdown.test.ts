import { h } from 'preact';
import { expect, test } from 'vitest';
import { done, lost, type Scripted, show } from '../../../test/driver';
import { useSettings } from '../../common/settings';
import { crmSettings } from '../crm_app_settings';
import type { BillRecord } from './bill';
import { CountdownRow } from './countdown';

const path = '/BillTest/RepairBillQueryRemaining';
const left = (seconds: number) => done(null, null, { vData: { dNow: 1000, dRemaining: 1000 + seconds } });
const open = (reply: Scripted, more: BillRecord = {}) => {
  useSettings(crmSettings);
  const bill: BillRecord = { vBillNo: 'B1', vStatus: '01', vServiceType: '1', ...more };
  return show(h(CountdownRow, { bill }), { [path]: reply });
};

test('the time runs down to zero, and stays there', async () => {
  const page = await open(left(3602));
  expect(page.text).toBe('受理剩余时长：01时00分02秒');
  await page.wait(3000);
  expect(page.text).toBe('受理剩余时长：00时59分59秒');
  await page.wait(3600000);
  expect(page.text).toBe('受理剩余时长：00时00分00秒超时');
  expect(page.sent(path)).toHaveLength(1);
});

test.each([
  ['more than a day', left(30 * 3600), {}, '受理剩余时长：30时00分00秒'],
  ['already past', left(-5), {}, '受理剩余时长：00时00分00秒超时'],
  ['not to be had, which is not late', lost, {}, '受理剩余时长：重新获取'],
  ['that the reply lacks', done(), {}, '受理剩余时长：重新获取'],
  ['of no phase', left(5), { vStatus: '03' }, ''],
] as const)('a time %s', async (_name, reply, bill, text) => {
  const page = await open(reply, bill);
  expect(page.text).toBe(text);
  expect(page.phone.alerts).toHaveLength(reply === lost ? 1 : 0);
});

test('a tap asks again for a time that was not to be had', async () => {
  const page = await open(lost);
  page.phone.replies[path] = left(60);
  await page.tap('重新获取');
  expect(page.text).toBe('受理剩余时长：00时01分00秒');
});
