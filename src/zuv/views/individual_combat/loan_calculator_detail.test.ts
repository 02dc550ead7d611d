import { expect, test } from 'vitest';
import { open } from '../../../../test/driver';

test('the schedule begins with the months that cost interest only, if there are any', async () => {
  const detail = (more: object = {}) =>
    open(
      'zuv/views/individual_combat/loan_calculator_detail',
      {},
      {
        params: {
          modelsValue: '岚川480',
          carPrice: '35',
          initPayAmount: '10.50',
          loanMonthsName: '36',
          monthRates: '0.5',
          loanDate: '2021-01-31',
          delayMonths: '3',
          monthPayAmount: '8072.08',
          discountUpperLimit: '',
          ...more,
        },
      },
    );
  const { text } = await detail();
  // A payment's cells follow each other without a blank: number and day, interest, principal, what is still owed.
  for (const part of [
    '岚川480',
    '缓冲期月供：1225.00',
    '1 2021/01/311225.000.00245000.002 2021/02/28',
    '正常还款月供：8072.08',
    '4 2021/04/301225.006847.08238152.925 2021/05/311190.766881.32231271.60',
    '36 2023/12/3140.168031.920.00',
  ])
    expect(text).toContain(part);
  const plain = await detail({ delayMonths: '', monthRates: '0' });
  expect(plain.text).toMatch(
    /缓冲期月供：还款日月利息月还本金未还本金正常还款月供：6805\.56.*1 2021\/01\/310\.006805\.56/,
  );
});
