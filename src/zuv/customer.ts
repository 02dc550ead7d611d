import { format, jsonDate, parseDate } from '../common/dates';

const titles: Record<string, string | undefined> = { 1: '先生', 先生: '先生', 0: '女士', 女士: '女士' };
/** How a customer is addressed, by the code or the word of his sex. */
export const titleOf = (sex: string | undefined) => titles[sex ?? ''];

/** A service's date as text, in whichever form it came. Its empty date, the first day of 1900, is none. */
export function ChangeDateFormat(text: string | undefined, pattern = 'yyyy/MM/dd'): string {
  const date = jsonDate(text) ?? parseDate(text);
  return date && date.getFullYear() > 1900 ? format(date, pattern) : '';
}
