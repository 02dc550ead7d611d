import { expect, test } from 'vitest';
import { done, lost, open, pending, refused, type Scripted } from '../../test/driver';
import type { ScreenId } from '../common/windows';

interface Decision {
  screen: ScreenId;
  params: object;
  load: string;
  send: string;
  button: string;
  /** What the user types before, and what stands before the reason of a refusal. */
  typed?: [field: string, text: string];
  failure: string;
  event: string;
}
const decisions: Decision[] = [
  {
    screen: 'zrx/views/pre_order_detail',
    params: { VFINISHSTATE: '10', VDOVID: '7' },
    load: '/ZRXService/getPreOrdersById',
    send: '/ZRXService/auditOrCancelOrder',
    button: '审核通过',
    typed: ['审核意见', '同意'],
    failure: '审核失败！:',
    event: 'refreshPreorders',
  },
  {
    screen: 'zrx/views/major_claims_detail',
    params: { V_ID: '7', V_LEVEL: '1', OPERATORID: '601', LEVELS: ['1'] },
    load: '/ZRXService/getMajorClaimsById',
    send: '/ZRXService/updMajorClaims',
    button: '拒绝',
    typed: ['审核备注', '不在保'],
    failure: '',
    event: 'refreshPreorders',
  },
  {
    screen: 'zrx/views/produceApply_detail',
    params: { applyId: '7', navType: '0', vflag: 0 },
    load: '/ZRXService/getSalb017Data',
    send: '/ZRXService/auditSalb017',
    button: '审核通过',
    failure: '操作失败！:',
    event: 'refreshData',
  },
];
async function start({ screen, params, load, send, typed }: Decision, reply: Scripted) {
  const records = { UserInfo_ZOR: { userinfo: { userid: '601', companyid: '1' } } };
  const found = done(null, [{ ID: '7', VFINISHSTATE: '10', NESTIMATEAMT: 5000, DTSTAMP: 's1' }]);
  const page = await open(screen, { [load]: found, [send]: reply }, { params: { ...params }, records });
  if (typed) await page.type(...typed);
  return page;
}

test.each(decisions)('$screen, refused: nothing looks done, and it can be sent again', async (decision) => {
  const page = await start(decision, refused('单据已被修改'));
  await page.tap(decision.button);
  expect(page.toasts).toEqual([`${decision.failure}单据已被修改`]);
  expect([page.phone.fired, page.phone.closed, page.box, page.phone.questions]).toEqual([[], [], '', []]);
  await page.tap(decision.button);
  const [first, second] = page.sent(decision.send);
  expect(second).toEqual(first);
});

test.each(decisions)('$screen, answer lost: the screens show what the service has', async (decision) => {
  const page = await start(decision, lost);
  if (decision.load.includes('Claims')) await page.type('批复金额', '4800');
  await page.tap(decision.button);
  expect(page.box).toContain('服务器可能已经收到本次提交');
  await page.tap('确定');
  expect(page.phone.fired).toMatchObject([{ id: 'opener', event: decision.event }]);
  expect([page.sent(decision.load).length, page.phone.closed]).toEqual([2, []]);
  await page.tap(decision.button);
  const [first, second] = page.sent(decision.send);
  expect(second).toEqual(first);
});

test.each(decisions)('$screen, answered late: it goes once, and the back key waits', async (decision) => {
  const page = await start(decision, pending);
  await page.tap(decision.button);
  await page.tap(decision.button);
  await page.back();
  expect([page.sent(decision.send).length, page.phone.closed, page.phone.fired]).toEqual([1, [], []]);
  page.phone.answer(decision.send, done());
  await page.wait();
  expect(page.phone.fired[0]).toMatchObject({ event: decision.event });
});
