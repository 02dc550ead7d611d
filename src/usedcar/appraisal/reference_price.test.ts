import { expect, test } from 'vitest';
import { choiceOf } from '../choice_row';
import { newBill } from './bill';
import { monthsBetween, priceOf } from './reference_price';

test.each([
  ['as it should be', '10000', '2000', '0.5', '0.9', '0.5', '1350'],
  ['a half goes up', '3086.25', '0', '0.5', '1', '1', '1235'],
  ['and down below zero', '0', '2469', '0.5', '1', '1', '-1235'],
  ['next to nothing is no "-0"', '0', '1', '0.1', '1', '1', '0'],
])('the reference price: %s', (_, fresh, cost, newness, condition, COEFFICIENT, price) => {
  const bill = { NResetPrice: fresh, NumberCv: cost, CarState: choiceOf(condition) };
  expect(priceOf({ ...newBill, ...bill, OVBrandCode: { ...choiceOf('1'), COEFFICIENT } }, newness)).toBe(price);
});

test('months are counted by the calendar, whichever comes first', () => {
  const [march, may] = [new Date(2016, 2, 15), new Date(2018, 4, 1)];
  expect([monthsBetween(march, may), monthsBetween(may, march), monthsBetween(may, may)]).toEqual([26, 26, 0]);
});
