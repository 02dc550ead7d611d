import './money_row.css';
import type { Signal } from '@preact/signals';
import { amountText } from '../money';
import { clean } from './clean';
import { FieldRow } from './pieces';

interface MoneyRowProps {
  label: string;
  required?: boolean;
  placeholder?: string;
  /** Yuan, with at most two decimals; a service's number, or what was typed. */
  value: Signal<string | number>;
  /** No decimals. */
  whole?: boolean;
}
/** An amount to type, which reads "¥398,000" as soon as the user has left it. */
export const MoneyRow = ({ value, whole, ...row }: MoneyRowProps) => (
  <FieldRow {...row} value={value as Signal<string>} clean={whole ? clean.whole : clean.money}>
    {amountText(value.value) && (
      <span class="amount" aria-hidden="true">
        {amountText(value.value)}
      </span>
    )}
  </FieldRow>
);
