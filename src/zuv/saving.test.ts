import { expect, test } from 'vitest';
import { done, lost, open, pending, refused, type Scripted } from '../../test/driver';
import type { ScreenId } from '../common/windows';

interface Form {
  screen: ScreenId;
  params: Record<string, unknown>;
  replies: Record<string, Scripted>;
  /** Where it is saved, and what the user types before. */
  save: string;
  typed: [field: string, text: string];
}
const opportunity = {
  ...{ OrderID: '', VCusName: '王振东', VMobile: '13805312277', NSaleTypeID: 4001, NProdid: 4001 },
  ...{ NCount: 2, NSalPrice: 398000 },
};
const plan = { id: '7', dPlan: '/Date(1770000000000)/', vType: '01', vAim: '邀约到店', dTstamp: 's1' };
const forms: Form[] = [
  {
    screen: 'zuv/views/business_opportunity/add_tracking',
    params: { cusID: '30', pk: '7', flag: '1' },
    replies: {
      '/Tracking/GetTrackingMessage': done(null, [plan]),
      '/SysCommon/GetDictionaryByCode': done(null, [{ vDictChild: '01', vDictChildName: '电话' }]),
    },
    save: '/Tracking/SaveTracking',
    typed: ['跟进情况', '约下周到店'],
  },
  {
    screen: 'zuv/views/order/add_order',
    params: { cusID: '30' },
    replies: { '/Order/GetCusInfo': done(opportunity) },
    save: '/Order/SaveOrder',
    typed: ['车成交单价', '395000'],
  },
];
const start = async ({ screen, params, replies, save, typed }: Form, reply: Scripted) => {
  const form = await open(screen, { ...replies, [save]: reply }, { params });
  await form.type(...typed);
  return form;
};

test.each(
  forms.flatMap((form) => [
    { ...form, end: 'refused', reply: refused('数据已被修改'), text: '数据已被修改' },
    { ...form, end: 'lost, stored or not', reply: lost as Scripted, text: '服务器可能已经收到本次提交' },
  ]),
)('$screen $end: nothing looks done, and all of it can be sent again', async ({ reply, text, ...form }) => {
  const page = await start(form, reply);
  await page.tap('提交');
  expect(page.box).toContain(text);
  await page.tap('确定');
  expect(page.phone.closed).toEqual([]);
  page.phone.replies[form.save] = done({ CusID: '30' });
  await page.tap('提交');
  const [first, second] = page.sent(form.save);
  // With the same stamp, by which the service knows what it has already.
  expect(second).toEqual(first);
  expect(Object.values(second)).toContain(form.typed[1]);
  expect(page.box).toBe('提交成功');
  await page.tap('确定');
  expect(page.phone.closed).toHaveLength(1);
});

test.each(forms)('$screen, answered late: taps and the back key wait', async (form) => {
  const page = await start(form, pending);
  await page.tap('提交');
  await page.tap('提交');
  await page.back();
  expect([page.sent(form.save).length, page.phone.closed, page.phone.fired]).toEqual([1, [], []]);
  page.phone.answer(form.save, done({ CusID: '30' }));
  await page.wait();
  await page.tap('提交');
  await page.tap('确定');
  expect([page.sent(form.save).length, page.phone.closed.length]).toEqual([1, 1]);
});
