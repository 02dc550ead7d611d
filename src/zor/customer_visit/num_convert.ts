import { amountText } from '../../common/money';

/** Money without the noise of binary fractions: 0.1 and 0.2 make 0.3, since they are reckoned in whole numbers. */

/** As a service sends it, or as the user types it. */
export type Figure = number | string | null | undefined;

const textOf = (figure: Figure) => String(figure ?? '');
const decimalsOf = (figure: Figure) => textOf(figure).split('.')[1]?.length ?? 0;

/** Both as whole numbers, and by how many decimals they were moved: 12.5 and 0.25 become 1250 and 25, moved by 2. */
export function floatCalc(one: Figure, other: Figure): { a: number; b: number; num: number } {
  const num = Math.max(decimalsOf(one), decimalsOf(other));
  const whole = (figure: Figure) => Number(textOf(figure).replace('.', '') + '0'.repeat(num - decimalsOf(figure)));
  return { a: whole(one), b: whole(other), num };
}

export function add(one: Figure, other: Figure): number {
  const { a, b, num } = floatCalc(one, other);
  return (a + b) / 10 ** num;
}
export function minus(one: Figure, other: Figure): number {
  const { a, b, num } = floatCalc(one, other);
  return (a - b) / 10 ** num;
}
export function times(one: Figure, other: Figure): number {
  const { a, b, num } = floatCalc(one, other);
  return (a * b) / 10 ** (2 * num);
}

export const money = (amount: Figure) => amountText(amount) || '¥0';
