import { expect, test } from 'vitest';
import '../../practice/server';
import practice from '../../practice/dud/support';
import { technicals } from '../../practice/dud/support_story';

test('while practising, an application is edited with its stamp as it came: a number or text', () => {
  const {
    number: vBillNo,
    id,
    bill,
    applicant,
    phone: vMobile,
    ...one
  } = technicals.find(({ state }) => state === '00')!;
  const edit = (dtstamp: unknown) =>
    practice.dud['/sup/app/applyExpertSupport']({
      nOperatorID: applicant.id,
      vBillNo,
      id,
      dtstamp: dtstamp as string,
      vBxBillNo: bill.number,
      vProblemDes: '无法启动',
      vMobile,
      vAttaListID: [],
    }).code;
  expect([edit(one.stamp), edit(`${one.stamp + 1}`), edit(one.stamp)]).toEqual(['S', 'S', 'E']);
});
