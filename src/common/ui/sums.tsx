import './sums.css';
import type { ComponentChildren } from 'preact';

/** An amount with commas, which come from the styles: its text has none, also when it is copied. */
export function Amount({ children }: { children?: string | number }) {
  const sum = String(children ?? '');
  const [whole = '', ...cents] = sum.split('.');
  return (
    <span class={`amount ${sum.length > 7 ? 'is-big' : ''}`}>
      {whole.split(/\B(?=(?:\d{3})+$)/).map((group, at) => (
        <i key={at}>
          {at > 0 && <wbr />}
          {group}
        </i>
      ))}
      {cents.length > 0 && `.${cents}`}
    </span>
  );
}

interface SumsProps {
  of: Record<string, string | number | undefined>;
  large?: boolean;
  /** Stands beside the last amount. */
  children?: ComponentChildren;
}
/** Amounts side by side, each below its name. */
export const Sums = ({ of, large, children }: SumsProps) => (
  <div class={`sums ${large ? 'is-large' : ''}`}>
    {Object.entries(of).map(([name, value]) => (
      <div key={name}>
        <small>{name}</small>
        <b>
          <Amount>{value}</Amount>
        </b>
      </div>
    ))}
    {children}
  </div>
);
