import { expect, test } from 'vitest';
import { firstFailure } from '../../common/checks';
import { blank, type ConsumerLoan, checksOf, resultsOf } from './consumer_loan';

const form = (change: Partial<ConsumerLoan> = {}): ConsumerLoan => ({
  ...blank,
  carPrice: '35',
  initPayPercent: '30',
  loanMonthsName: '36',
  monthRates: '0.5',
  interestSubsidyMonthRates: '0.8',
  loanDate: '2021-01-31',
  ...change,
});

test.each<[Partial<ConsumerLoan>, Partial<ReturnType<typeof resultsOf>>]>([
  [
    {
      delaySwitch: 1,
      delayMonths: '3',
      depositValue: '5',
      serviceChargeType: 2,
      serviceChargeValue: '2',
      insurance: '12000.00',
      GPSCost: '1500',
    },
    {
      initPayAmount: '10.50',
      purchaseTax: '30973.45',
      loanAmount: 24.5,
      monthPayAmount: '8072.08',
      payAmount: '290594.88',
      depositMoney: '12250.00',
      serviceChargeMoney: '7000.00',
      downPaymentSum: '168723.45',
      discountMoney: '13591.19',
    },
  ],
  [
    { depositType: 2, depositValue: '1', serviceChargeType: 3, serviceChargeValue: '5000' },
    { depositMoney: '3500.00', serviceChargeMoney: '5000.00', downPaymentSum: '144473.45' },
  ],
  [
    { monthRates: '0', loanMonthsName: '24' },
    { monthPayAmount: '10208.33', payAmount: '244999.92' },
  ],
  [{ initPayPercent: '100' }, { loanAmount: 0, monthPayAmount: '0.00', discountMoney: '0.00' }],
  [{ interestSubsidyMonthRates: '0' }, { discountMoney: '0.00' }],
  [{ interestSubsidyMonthRates: '0.3' }, { discountMoney: '-8979.37' }],
  // The instalment is reckoned from the loan rounded to 100 yuan.
  [{ carPrice: '35.1234' }, { initPayAmount: '10.54', loanAmount: 24.58, monthPayAmount: '7477.71' }],
])('%o comes to %o', (change, results) => {
  expect(resultsOf(form(change))).toMatchObject(results);
});

test.each<[Partial<ConsumerLoan>, string | undefined]>([
  [{}, undefined],
  [{ carPrice: '0' }, '车辆总价必须大于0，请重新输入！'],
  [{ loanMonthsName: '' }, '请选择贷款期限！'],
  [{ monthRates: '' }, '客户月利率不能为空，请重新输入'],
  [{ interestSubsidyMonthRates: '' }, '贴息前月利率不能为空，请重新输入'],
  [{ depositValue: '100' }, '保证金比例必须小于100，请重新输入！'],
  [{ serviceChargeType: 3, serviceChargeValue: '5000' }, undefined],
  [{ serviceChargeValue: '5000' }, '服务费比例必须小于100，请重新输入！'],
  [{ delaySwitch: 1 }, '缓冲期限不能为空，请重新输入！'],
  [{ delaySwitch: 1, delayMonths: '12', loanMonthsName: '12' }, '缓冲期限必须小于贷款期限，请重新输入！'],
])('%o: %s', (change, text) => {
  expect(firstFailure(Object.values(checksOf(form(change))).flat())).toBe(text);
});
