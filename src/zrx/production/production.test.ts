import { expect, test } from 'vitest';
import { done, open, refused } from '../../../test/driver';

const organisation = (PARENTID: string, BUSSINESSID = '1011') => ({ ORGTYPE: 'A10', PARENTID, BUSSINESSID });
const recordsOf = (...bussinessinfo: object[]) => ({
  UserInfo_ZOR: { userinfo: { userid: '601', companyid: '1' }, bussinessinfo },
});
const top = recordsOf(organisation('10'), organisation('0', '10'), { ORGTYPE: 'B10' });
const path = '/ZRXService/getSalb017DataList';
const asked = {
  vflag: 1,
  vtab: '0',
  vdatebegin: '2026-03-01',
  vdateend: '2026-03-31',
  norgid: '10',
  ncompanyid: '1',
};
const openList = () =>
  open(
    'zrx/views/produceApply_list',
    { [path]: done(null, [{ ID: '7', VDEALERNAME: '甲店', VFINISHSTATE: '20' }]) },
    { records: top, now: '2026-03-31T10:00:00' },
  );

test('the last organisation decides what is listed, and for which step an application opens', async () => {
  const list = await openList();
  expect(list.sent(path)).toEqual([asked]);
  await list.tap('甲店');
  expect(list.phone.opened[0]?.params).toMatchObject({ applyId: '7', navType: '0', vflag: 1 });
});

test('a period has at most 30 days between its ends; beyond, the rows stay', async () => {
  const list = await openList();
  await list.tap('起始日期');
  await list.tap('向前');
  await list.tap('2026-02-28');
  expect([list.toasts, list.sent(path).length]).toEqual([['查询日期不能超过30天！'], 1]);
  expect(list.text).toContain('甲店');
});

test('if a search fails, rows of the same tab stay; rows of another tab go', async () => {
  const list = await openList();
  list.phone.replies[path] = refused('超时');
  await list.hear('refreshData');
  expect([list.box, list.text.includes('甲店')]).toEqual(['超时', true]);
  await list.tap('确定');
  await list.tap('已确认');
  expect(list.text).not.toContain('甲店');
  expect(list.sent(path)[2]).toEqual({ ...asked, vtab: '1' });
});

const detailOf = (vflag: 0 | 1, VFINISHSTATE: string) => {
  const replies = {
    '/ZRXService/getSalb017Data': done(null, [{ ID: '7', VFINISHSTATE }]),
    '/ZRXService/auditSalb017': done(),
  };
  const params = { applyId: '7', vflag, navType: '0' };
  return open('zrx/views/produceApply_detail', replies, { records: top, params });
};
test.each([
  { who: 'an office audits', vflag: 0, state: '10', tap: '审核通过', vfx: '0', told: '审核成功！', asks: 0 },
  { who: 'an office takes back', vflag: 0, state: '20', tap: '取消审核', vfx: '1', told: '取消审核成功！', asks: 0 },
  { who: 'the top confirms', vflag: 1, state: '20', tap: '确认', vfx: '0', told: '确认成功！', asks: 1 },
  { who: 'the top takes back', vflag: 1, state: '30', tap: '驳回', vfx: '1', told: '驳回成功！', asks: 0 },
] as const)('$who', async ({ vflag, state, tap, vfx, told, asks }) => {
  const detail = await detailOf(vflag, state);
  await detail.tap(tap);
  expect(detail.sent('/ZRXService/auditSalb017')).toEqual([
    { nsalb017id: '7', vflag, vfx, vbhyy: '', noperator: '601' },
  ]);
  expect([detail.phone.questions.length, detail.box]).toEqual([asks, told]);
  expect(detail.phone.fired).toEqual([{ id: 'opener', event: 'refreshData', detail: {} }]);
  await detail.tap('确定');
  expect(detail.phone.closed).toHaveLength(1);
});

test('the top can send an audited application back only with a reason', async () => {
  const detail = await detailOf(1, '20');
  await detail.tap('驳回');
  expect([detail.toasts, detail.sent('/ZRXService/auditSalb017')]).toEqual([['请输入驳回原因！'], []]);
  await detail.type('驳回原因', '库存可满足');
  await detail.tap('驳回');
  expect(detail.sent('/ZRXService/auditSalb017')).toMatchObject([{ vfx: '1', vbhyy: '库存可满足' }]);
});
