import { amountText } from '../../common/money';

/** Money without the noise of binary fractions: 0.1 and 0.2 make 0.3, since they are reckoned in whole numbers. */

export type Amount = number | string | null | undefined;

/** Both as whole numbers, and by how many decimals they were moved: 12.5 and 0.25 become 1250 and 25, moved by 2. */
export function floatCalc(one: Amount, other: Amount): { a: number; b: number; num: number } {
  const texts = [one, other].map((amount) => String(amount ?? ''));
  const places = texts.map((text) => text.split('.')[1]?.length ?? 0);
  const num = Math.max(...places);
  const [a, b] = texts.map((text, at) => Number(text.replace('.', '') + '0'.repeat(num - places[at]!)));
  return { a: a!, b: b!, num };
}

export function add(one: Amount, other: Amount): number {
  const { a, b, num } = floatCalc(one, other);
  return (a + b) / 10 ** num;
}
export function minus(one: Amount, other: Amount): number {
  const { a, b, num } = floatCalc(one, other);
  return (a - b) / 10 ** num;
}
export function times(one: Amount, other: Amount): number {
  const { a, b, num } = floatCalc(one, other);
  return (a * b) / 10 ** (2 * num);
}

export const money = (amount: Amount) => amountText(amount) || '¥0';
