import { expect, test } from 'vitest';
import { done, lost, open, type Page, pending, refused, type Scripted } from '../../test/driver';
import { draw } from '../../test/hand';
import type { ScreenId } from '../common/windows';

interface Form {
  screen: ScreenId;
  params?: Record<string, unknown>;
  replies?: Record<string, Scripted>;
  /** Where it is saved, what the user does before, and what then has to arrive. */
  save: string;
  fill: (page: Page) => Promise<void>;
  sent: object;
  /** What he taps to save, one after the other. */
  taps?: string[];
  done?: string;
  /** How many windows close afterwards: this one, unless it is a list. */
  closes?: number;
}
const type = (field: string, text: string) => (page: Page) => page.type(field, text);
const tap =
  (...names: string[]) =>
  async (page: Page) => {
    for (const name of names) await page.tap(name);
  };
const sources = { '/SysCommon/GetDictionaryByCode': done(null, [{ vDictChild: '01', vDictChildName: '车展' }]) };
const forms: Form[] = [
  {
    screen: 'zuv/views/test_drive/test_drive_evaluate',
    params: { testDriveID: '77' },
    replies: {
      '/TestDrive/GetDriveRouteAndEvaluateInfoByID': done({ updateOn: 's1' }, [
        { vDictChildName: '服务', children: [{ NQusID: '3', VQusName: '讲解' }] },
      ]),
      ...sources,
    },
    save: '/TestDrive/SaveDriveEvaluateInfo',
    async fill(page) {
      await page.tap('讲解 1星');
      draw([20, 60], [120, 90]);
    },
    sent: { dTstamp: 's1', EvaluateResult: [{ VEvaluate: '01' }], UserSign: expect.stringMatching(/^data:image/) },
    taps: ['提交评价'],
    done: '信息提交成功！',
  },
  {
    screen: 'zuv/views/repair_bill/authority_apply_add_submit',
    params: { NPersonID: '9' },
    save: '/CRMRepair/GetAuthorityForm',
    fill: tap('维修技师'),
    sent: { NPersonID: '9', VAppRole: 'XLG' },
    taps: ['保存'],
    closes: 2,
  },
  {
    screen: 'zuv/views/test_drive/appt_drive_apply',
    params: { vApptId: '1', vExperience: '20' },
    replies: { '/TestDrive/GetApptDriveListById': done({ vApptId: '1', vUpdateOn: 's1', dAdvise: '2026-03-09' }) },
    save: '/TestDrive/SaveApptDriveInfo',
    fill: tap('确认成功'),
    sent: { vApptId: '1', vExperience: '10', vUpdateOn: 's1' },
    done: '信息提交成功',
  },
  {
    screen: 'zuv/views/spare_center/confirmation_details',
    params: { dataInfo: { order_sn: 'JF1', add_time: '2026-03-05 10:20:00', order_pay_type: 3 } },
    save: '/SpareCenter/SaveRecevieOrder',
    fill: type('备注', '下午来取'),
    sent: { order_sn: 'JF1', remark: '下午来取' },
    taps: ['接单'],
    done: '接单成功',
  },
];
const start = async ({ screen, params, replies, save, fill }: Form, reply: Scripted) => {
  const page = await open(screen, { ...replies, [save]: reply }, { params });
  // The test drive's rating closes the windows below it first.
  page.phone.closed = [];
  await fill(page);
  return page;
};
/** What the user is told last, in the screen's own box or the phone's. */
const told = (page: Page) => page.box || (page.phone.alerts.at(-1) ?? '');
const read = async (page: Page) => {
  if (page.box) await page.tap('确定');
};

test.each(
  forms.flatMap((form) => [
    { ...form, end: 'refused', reply: refused('数据已被修改'), text: '数据已被修改' },
    { ...form, end: 'lost, stored or not', reply: lost as Scripted, text: '服务器可能已经收到本次提交' },
  ]),
)('$screen $end: nothing looks done, and all of it can be sent again', async ({ reply, text, ...form }) => {
  const { save, sent, taps = ['提交'], done: end = '提交成功', closes = 1 } = form;
  const page = await start(form, reply);
  await tap(...taps)(page);
  expect(told(page)).toContain(text);
  await read(page);
  expect([page.phone.closed, page.phone.fired, page.phone.opened]).toEqual([[], [], []]);
  page.phone.replies[save] = done({ CusID: '30' });
  await tap(...taps)(page);
  // With the same stamp, by which the service knows what it has already.
  const [first, second] = page.sent(save);
  expect(first).toMatchObject(sent);
  expect(second).toEqual(first);
  expect(told(page)).toBe(end);
  await read(page);
  expect(page.phone.closed).toHaveLength(closes);
});

test.each(forms)('$screen, answered late: taps and the back key wait', async (form) => {
  const { save, taps = ['提交'], closes = 1 } = form;
  const page = await start(form, pending);
  await tap(...taps)(page);
  await page.tap(taps[0]!);
  await page.back();
  expect([page.sent(save).length, page.phone.closed, page.phone.fired]).toEqual([1, [], []]);
  page.phone.answer(save, done({ CusID: '30' }));
  await page.wait();
  if (page.box) await page.tap(taps[0]!);
  await read(page);
  expect([page.sent(save).length, page.phone.closed.length]).toEqual([1, closes]);
});
