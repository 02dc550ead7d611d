import { expect, test } from 'vitest';
import { firstFailure } from '../common/checks';
import { amountOf, checksOf, detailOf, money, percentOf, resultsOf, type TruckLoanForm } from './truck_loan';

const form = (change: Partial<TruckLoanForm> = {}): TruckLoanForm => ({
  carPrice: '30',
  initPayPercent: '30',
  initPayAmount: '9',
  monthRates: '0.49',
  loanMonths: '12',
  depositType: '1',
  depositValue: '',
  serviceChargeType: '1',
  serviceChargeValue: '',
  loanDate: '2024-01-31',
  hasDelay: false,
  delayMonths: '',
  hasDiscount: false,
  discountType: '1',
  discountValue: '',
  ...change,
});
const delay = (delayMonths: string) => ({ hasDelay: true, delayMonths });
const discount = (discountType: '1' | '2', discountValue: string) => ({
  hasDiscount: true,
  discountType,
  discountValue,
});

test.each<[Partial<TruckLoanForm>, string | undefined]>([
  [{}, undefined],
  [{ carPrice: '' }, '车辆总价不能为空，请重新输入！'],
  [{ carPrice: '0' }, '车辆总价必须大于0，请重新输入！'],
  [{ carPrice: '9999.9999' }, undefined],
  [{ carPrice: '10000' }, '车辆总价必须小于10000，请重新输入！'],
  [{ initPayPercent: '100' }, undefined],
  [{ initPayPercent: '100.1' }, '首付比例不能大于100，请重新输入！'],
  [{ initPayAmount: '30.0' }, '首付金额必须小于车辆总价，请重新输入！'],
  [{ monthRates: '1.5' }, undefined],
  [{ monthRates: '1.5001' }, '客户月利率必须小于等于1.5，请重新输入！'],
  [{ loanMonths: '0' }, '贷款期限必须大于0，请重新输入！'],
  [{ loanMonths: '36' }, undefined],
  [{ loanMonths: '37' }, '贷款期限不能大于36期，请重新输入！'],
  [{ depositValue: '100' }, '保证金比例必须小于100，请重新输入！'],
  [{ serviceChargeValue: '100' }, '手续费比例必须小于100，请重新输入！'],
  [{ serviceChargeType: '3', serviceChargeValue: '9999999.9999' }, undefined],
  [{ serviceChargeType: '3', serviceChargeValue: '10000000' }, '手续费必须小于1000万，请重新输入！'],
  [{ ...discount('1', ''), hasDiscount: false }, undefined],
  [discount('1', ''), '贴息值不能为空，请重新输入！'],
  [discount('1', '0.490'), '贴息前利率必须大于客户月利率，请重新输入！'],
  [discount('1', '1.5'), '贴息前利率必须小于1.5，请重新输入！'],
  [discount('2', '0'), '贴息比例必须大于0，请重新输入！'],
  [discount('2', '100'), undefined],
  [delay(''), '缓冲期限不能为空，请重新输入！'],
  [delay('0'), undefined],
  [delay('11'), undefined],
  [delay('12'), '缓冲期限必须小于贷款期限，请重新输入！'],
])('%o: %s', (change, text) => {
  const all = Object.values(checksOf(form(change))).flat();
  expect(firstFailure(all)).toBe(text);
});

test.each<[Partial<TruckLoanForm>, string[]]>([
  // The loan in 10,000 yuan; then in yuan a month's payment, all interest, and all payments together.
  [{}, ['21', '18062.37', '6748.43', '216748.43']],
  [{ delayMonths: '3' }, ['21', '23908.73', '8265.53', '218265.53']],
  [{ delayMonths: '3', monthRates: '0' }, ['21', '23333.33', '0.00', '210000.00']],
  [{ initPayAmount: '9.95' }, ['20.05', '17245.26', '6443.15', '206943.15']],
])('%o comes to %o', (change, results) => {
  expect(Object.values(resultsOf(form(change)))).toEqual(results);
});

test.each<[Partial<TruckLoanForm>, Partial<ReturnType<typeof detailOf>>]>([
  [
    { depositValue: '5', serviceChargeValue: '2' },
    { deposit: '10500.00', charge: '4200.00', outlay: '104700.00', subsidy: undefined },
  ],
  [
    { depositType: '2', depositValue: '5', serviceChargeType: '2', serviceChargeValue: '2' },
    { deposit: '15000.00', charge: '6000.00', outlay: '111000.00' },
  ],
  [
    { serviceChargeType: '3', serviceChargeValue: '88.5' },
    { deposit: '0.00', charge: '88.50', outlay: '90088.50', flatRate: '0.27' },
  ],
  [
    { delayMonths: '3', discountValue: '0.7' },
    { subsidy: '3423.29', flatRate: '0.33', bufferPay: '1029.00' },
  ],
  [{ discountType: '2', discountValue: '1.5' }, { subsidy: '3150.00' }],
  [{ discountType: '3', discountValue: '1.5' }, { subsidy: '4500.00' }],
  [
    { discountValue: '0', monthRates: '0' },
    { subsidy: undefined, flatRate: '0.00' },
  ],
])('the detail of %o has %o', (change, expected) => {
  expect(detailOf(form(change))).toMatchObject(expected);
});

test('halves are rounded up as they read, whatever the machine holds', () => {
  expect([1.005, 1.0049, 8.345, 0.285 * 100].map(money)).toEqual(['1.01', '1.00', '8.35', '28.50']);
});

test('of the down payment, percentage and amount follow from each other', () => {
  expect([amountOf('39.8', '30'), amountOf('0.57', '0.5'), amountOf('30', '')]).toEqual(['11.94', '0.0029', '']);
  expect([percentOf('39.8', '11.94'), percentOf('30', '10'), percentOf('30', '')]).toEqual(['30', '33.33', '']);
});
