import type { Check } from '../../common/checks';
import { jsonDate, parseDate } from '../../common/dates';
import { call } from '../../common/requests';
import { type Bill, countedPrice } from './bill';

/** The day of the registration, as it was chosen in the form or as the service sends it. */
const registered = ({ DFirstReg }: Bill) => parseDate(DFirstReg) ?? jsonDate(DFirstReg);

export const checkReference = (bill: Bill): Check[] => [
  [!bill.NResetPrice, '新车购买价格必须输入', '新车购买价'],
  [!bill.NumberCv, '整备成本必须输入', '整备成本'],
  [!bill.CarState.text, '车辆状况必须选择', '车辆状况'],
  [!bill.OVBrandCode.text, '厂商必须选择', '厂商'],
  [!registered(bill), '初次登记日期必须选择', '初次登记'],
  [!bill.OVSeriesCode.text, '品系必须选择', '品系'],
  [!/^y$/i.test(bill.OVSeriesCode.COUNTFLAG ?? ''), '未打标识的品系不能计算', '品系'],
  [!bill.OVBrandCode.COEFFICIENT, '该厂商没有调整系数，不能计算', '厂商'],
];

const monthOf = (date: Date) => date.getFullYear() * 12 + date.getMonth();
export const monthsBetween = (one: Date, other: Date) => Math.abs(monthOf(one) - monthOf(other));

/**
 * Four fifths of the new price less what the truck needs, scaled by its age, its condition and its maker. Halves are
 * rounded away from zero. Digits behind the sixth decimal are the phone's rounding errors and are dropped first.
 */
export function priceOf({ NResetPrice, NumberCv, CarState, OVBrandCode }: Bill, newness?: string): string {
  const factors = [newness, CarState.code, OVBrandCode.COEFFICIENT].map(Number);
  const price = factors.reduce((value, factor) => value * factor, countedPrice(NResetPrice) - Number(NumberCv));
  const whole = Math.sign(price) * Math.round(Number(Math.abs(price).toFixed(6)));
  // When a number is missing, the price is 0.
  return String(whole || 0);
}

/** Asks what a truck of this age is still worth, and reckons with the bill as it stands when the answer comes. */
export async function referencePrice(now: () => Bill): Promise<string | undefined> {
  // When the day is missing, the checks below stop the request, so any day will do here.
  const first = registered(now()) ?? new Date();
  const data = { carMonth: monthsBetween(first, new Date()) };
  const answer = await call('/EstimateUserinfo/GetNumberY', data, { checks: checkReference(now()) });
  return answer.ok ? priceOf(now(), answer.reply.datalist?.[0]?.NUMBERY) : undefined;
}
