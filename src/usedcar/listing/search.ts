import { isNumber } from '../../common/text';

/** What the market can be searched by besides kind, maker and price: choices in the words that the user reads. */
export interface MoreFilters {
  DriveCode: string;
  Age: string;
  VFuelClass: string;
  LetNorm: string;
  nMile: string;
  publishStatus: string;
  /** Horsepower. */
  SoupCodeBegin: string;
  SoupCodeEnd: string;
}
export const noMoreFilters: MoreFilters = {
  DriveCode: '',
  Age: '',
  VFuelClass: '',
  LetNorm: '',
  nMile: '',
  publishStatus: '',
  SoupCodeBegin: '',
  SoupCodeEnd: '',
};

export const mileages = ['10万公里以内', '10-30万公里', '30-50万公里', '50万公里以上'];
const states: Record<string, string> = { 发布: '01', 下架: '02' };
export const stateNames = Object.keys(states);

/** The two ends in words such as "1-3年", "5年以上", "1年以内" or "3". Words without a number leave both ends open. */
export function boundsOf(text: string): [begin: string, end: string] {
  const number = (part: string) => part.replace(/[^\d.]/g, '');
  if (isNumber(text)) return [text, text];
  const [begin = '', end] = text.split('-');
  if (end !== undefined) return [begin, number(end)];
  if (text.includes('以上')) return [number(text), ''];
  return /以[下内]/.test(text) ? ['', number(text)] : ['', ''];
}

/** The filters as the service takes them: mileages in kilometres, while the choices count in ten thousands. */
export function filterData(more: MoreFilters) {
  const [AgeBegin, AgeEnd] = boundsOf(more.Age);
  const [nMileBegin, nMileEnd] = boundsOf(more.nMile).map((bound) => bound && Number(bound) * 10000);
  return {
    DriveCode: more.DriveCode,
    AgeBegin,
    AgeEnd,
    VFuelClass: more.VFuelClass,
    LetNorm: more.LetNorm,
    nMileBegin,
    nMileEnd,
    publishStatus: states[more.publishStatus] ?? '',
    SoupCodeBegin: more.SoupCodeBegin,
    SoupCodeEnd: more.SoupCodeEnd,
  };
}

/** The end of the price slider, in ten thousand yuan. There it stands for "and more". */
export const mostPrice = 50;
export interface Price {
  name: string;
  low: number;
  high: number;
}
export const prices: Price[] = [
  { name: '不限', low: 0, high: mostPrice },
  { name: '10万以下', low: 0, high: 10 },
  { name: '10-15万', low: 10, high: 15 },
  { name: '15-20万', low: 15, high: 20 },
  { name: '20-50万', low: 20, high: mostPrice },
];
/** A listed price is sent with its upper end, 50 too. Only "不限" leaves both ends open. */
export const priceBounds = ({ low, high }: Price): [begin: string, end: string] =>
  low || high < mostPrice ? [String(low), String(high)] : ['', ''];
