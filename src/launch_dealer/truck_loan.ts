import type { Check } from '../common/checks';
import type { FieldChecks } from '../common/loan/form';
import { instalmentOf, type Loan, paymentsOf, subsidyOf } from '../common/loan/loan';

/** What the truck-loan calculator hands to the schedule: the texts as they were typed. */
export interface TruckLoan {
  /** Price and down payment count in 10,000 yuan. */
  carPrice: string;
  initPayPercent: string;
  initPayAmount: string;
  /** Percent a month. */
  monthRates: string;
  loanMonths: string;
  /** What the deposit is a percentage of: the loan or the car's price. */
  depositType: '1' | '2';
  depositValue: string;
  /** The same for the service charge; "3" is an amount in yuan. */
  serviceChargeType: '1' | '2' | '3';
  serviceChargeValue: string;
  loanDate: string;
  /** Months in which only interest is paid; none when empty. */
  delayMonths: string;
  /** What `discountValue` is: the rate before the subsidy, or a percentage of the loan or of the price. */
  discountType: '1' | '2' | '3';
  /** No subsidy when empty. */
  discountValue: string;
}
export interface TruckLoanForm extends TruckLoan {
  hasDiscount: boolean;
  hasDelay: boolean;
}

export const required = ['carPrice', 'initPayPercent', 'initPayAmount', 'monthRates', 'loanMonths'] as const;
const optional = ['depositValue', 'serviceChargeValue', 'discountValue', 'delayMonths'] as const;
export const typedFields = [...required, ...optional];
export type TypedField = (typeof typedFields)[number];

/**
 * The fields that must be right before the user enters this one. The down payment's amount needs only the price: its
 * percentage follows from the amount.
 */
export const fieldsBefore = (field: TypedField): readonly TypedField[] =>
  field === 'initPayAmount' ? ['carPrice'] : required.slice(0, typedFields.indexOf(field));

/** @outside No field takes a minus, so the checks for less than 0 never fail. Two texts lack their "！". */
export function checksOf(form: TruckLoanForm): FieldChecks<TypedField> {
  const price = Number(form.carPrice);
  const percent = Number(form.initPayPercent);
  const amount = Number(form.initPayAmount);
  const rate = Number(form.monthRates);
  const months = Number(form.loanMonths);
  const deposit = Number(form.depositValue);
  const charge = Number(form.serviceChargeValue);
  const discount = Number(form.discountValue);
  const delay = Number(form.delayMonths);
  const discountLimits: Check[] =
    form.discountType === '1'
      ? [
          [discount <= rate, '贴息前利率必须大于客户月利率，请重新输入！'],
          [discount >= 1.5, '贴息前利率必须小于1.5，请重新输入！'],
        ]
      : [
          [discount <= 0, '贴息比例必须大于0，请重新输入！'],
          [discount > 100, '贴息比例不能大于100，请重新输入！'],
        ];
  return {
    carPrice: [
      [!form.carPrice, '车辆总价不能为空，请重新输入！'],
      [price <= 0, '车辆总价必须大于0，请重新输入！'],
      [price >= 10000, '车辆总价必须小于10000，请重新输入！'],
    ],
    initPayPercent: [
      [!form.initPayPercent, '首付比例不能为空，请重新输入！'],
      [percent < 0, '首付比例不能小于0，请重新输入！'],
      [percent > 100, '首付比例不能大于100，请重新输入！'],
    ],
    initPayAmount: [
      [!form.initPayAmount, '首付金额不能为空，请重新输入！'],
      [amount < 0, '首付金额不能小于0，请重新输入！'],
      [amount >= price, '首付金额必须小于车辆总价，请重新输入！'],
    ],
    monthRates: [
      [!form.monthRates, '客户月利率不能为空，请重新输入'],
      [rate < 0, '客户月利率必须大于等于0，请重新输入'],
      [rate > 1.5, '客户月利率必须小于等于1.5，请重新输入！'],
    ],
    loanMonths: [
      [!form.loanMonths, '贷款期限不能为空，请重新输入！'],
      [months <= 0, '贷款期限必须大于0，请重新输入！'],
      [months > 36, '贷款期限不能大于36期，请重新输入！'],
    ],
    depositValue: [
      [deposit < 0, '保证金比例必须大于等于0，请重新输入！'],
      [deposit >= 100, '保证金比例必须小于100，请重新输入！'],
    ],
    serviceChargeValue:
      form.serviceChargeType === '3'
        ? [
            [charge < 0, '手续费不能小于0，请重新输入！'],
            [charge >= 10000000, '手续费必须小于1000万，请重新输入！'],
          ]
        : [
            [charge < 0, '手续费比例必须大于等于0，请重新输入！'],
            [charge >= 100, '手续费比例必须小于100，请重新输入！'],
          ],
    discountValue: form.hasDiscount ? [[!form.discountValue, '贴息值不能为空，请重新输入！'], ...discountLimits] : [],
    delayMonths: form.hasDelay
      ? [
          [!form.delayMonths, '缓冲期限不能为空，请重新输入！'],
          [delay < 0, '缓冲期限不能小于0，请重新输入！'],
          [delay >= months, '缓冲期限必须小于贷款期限，请重新输入！'],
        ]
      : [],
  };
}

/**
 * To so many decimals, a half upwards. The digits are taken as they read: 1.005 becomes 1.01, though the machine's own
 * number lies a little below it.
 */
function round(value: number, places: number): number {
  const scale = 10 ** places;
  return Math.round(Number((value * scale).toPrecision(15))) / scale;
}
export const money = (yuan: number) => round(yuan, 2).toFixed(2);

/** The user gives the down payment as an amount or as a percentage of the price; these two work out the other one. */
export const amountOf = (price: string, percent: string) =>
  percent && String(round((Number(price) * Number(percent)) / 100, 4));
export const percentOf = (price: string, amount: string) =>
  amount && String(round((Number(amount) / Number(price)) * 100, 2));

const loanOf = ({ carPrice, initPayAmount, monthRates, loanMonths, delayMonths }: TruckLoan): Loan => ({
  principal: (Number(carPrice) - Number(initPayAmount)) * 10000,
  rate: Number(monthRates) / 100,
  months: Number(loanMonths),
  buffer: Number(delayMonths),
});

/** What the calculator shows. */
export function resultsOf(form: TruckLoan) {
  const loan = loanOf(form);
  const payments = paymentsOf(loan);
  const sum = (of: 'interest' | 'amount') => money(payments.reduce((paid, payment) => paid + payment[of], 0));
  return {
    loanAmount: String(round(loan.principal / 10000, 4)),
    monthPay: money(instalmentOf(loan)),
    interest: sum('interest'),
    total: sum('amount'),
  };
}
export const noResults: ReturnType<typeof resultsOf> = {
  loanAmount: '0.00',
  monthPay: '0.00',
  interest: '0.00',
  total: '0.00',
};

/** What the schedule shows above the payments, and the payments. */
export function detailOf(form: TruckLoan) {
  const loan = loanOf(form);
  const payments = paymentsOf(loan);
  const price = Number(form.carPrice) * 10000;
  const share = (whole: number, percent: string) => (whole * Number(percent)) / 100;
  const deposit = share(form.depositType === '1' ? loan.principal : price, form.depositValue);
  const charge =
    form.serviceChargeType === '3'
      ? Number(form.serviceChargeValue)
      : share(form.serviceChargeType === '1' ? loan.principal : price, form.serviceChargeValue);
  const discount = Number(form.discountValue);
  const subsidy =
    form.discountType === '1'
      ? subsidyOf(loan, discount / 100)
      : share(form.discountType === '2' ? loan.principal : price, form.discountValue);
  const interest = payments.reduce((sum, payment) => sum + payment.interest, 0);
  return {
    deposit: money(deposit),
    charge: money(charge),
    outlay: money(Number(form.initPayAmount) * 10000 + deposit + charge),
    subsidy: discount > 0 ? money(subsidy) : undefined,
    flatRate: money((interest / loan.principal / loan.months) * 100),
    buffer: loan.buffer,
    bufferPay: money(loan.principal * loan.rate),
    monthPay: money(instalmentOf(loan)),
    payments,
  };
}
