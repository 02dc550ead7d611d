import { expect, test, vi } from 'vitest';
import { usualLoanDate } from './form';
import { getRePayDate, instalmentOf, type Loan, paymentsOf, subsidyOf } from './loan';

const cents = (amount: number) => amount.toFixed(2);
const loan = (principal: number, percent: number, months: number, buffer = 0): Loan => ({
  principal,
  months,
  buffer,
  rate: percent / 100,
});

test.each([
  // The instalment, the total interest, and of the last payment: interest, principal, and what is still owed.
  [loan(210000, 0.49, 12), '18062.37', '6748.43', ['88.07', '17974.30', '0.00']],
  [loan(210000, 0.49, 12, 3), '23908.73', '8265.53', ['116.58', '23792.14', '0.00']],
  [loan(210000, 0, 12, 3), '23333.33', '0.00', ['0.00', '23333.33', '0.00']],
  [loan(245000, 0.5, 36, 3), '8072.08', '25053.70', ['40.16', '8031.92', '0.00']],
  [loan(210000, 0.49, 12, 11), '211029.00', '12348.00', ['1029.00', '210000.00', '0.00']],
  [loan(0, 0.5, 12), '0.00', '0.00', ['0.00', '0.00', '0.00']],
])('the payments of %o', (given, instalment, interest, last) => {
  const payments = paymentsOf(given);
  const end = payments.at(-1)!;
  expect(cents(instalmentOf(given))).toBe(instalment);
  expect(cents(payments.reduce((sum, payment) => sum + payment.interest, 0))).toBe(interest);
  expect([end.interest, end.principal, end.unpaid].map(cents)).toEqual(last);
});

test.each([
  [loan(210000, 0.49, 12), 0.7, '2799.73'],
  [loan(210000, 0.49, 12, 3), 0.7, '3423.29'],
  [loan(210000, 0, 12), 0.7, '9250.88'],
  [loan(210000, 0.7, 12), 0.7, '0.00'],
])('the subsidy of %o against %d percent', (given, percent, subsidy) => {
  expect(cents(subsidyOf(given, percent / 100))).toBe(subsidy);
});

test.each([
  ['2021-01-31', [0, 1, 2, 3, 11], '2021/01/31 2021/02/28 2021/03/31 2021/04/30 2021/12/31'],
  ['2023-11-30', [0, 1, 2, 3, 4], '2023/11/30 2023/12/30 2024/01/30 2024/02/29 2024/03/30'],
  ['2024-12-01', [0, 1, 35], '2024/12/01 2025/01/01 2027/11/01'],
])('payments from %s on', (first, months, dates) => {
  expect(months.map((month) => getRePayDate(first, month)).join(' ')).toBe(dates);
});

test.each([
  ['2026-12-20', '2027-01-01'],
  ['2026-01-31', '2026-02-01'],
])('on %s payments begin with %s', (today, first) => {
  vi.setSystemTime(new Date(`${today}T10:00:00`));
  expect(usualLoanDate()).toBe(first);
});
