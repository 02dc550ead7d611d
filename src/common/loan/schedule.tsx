import './schedule.css';
import type { ComponentChildren } from 'preact';
import { Amount } from '../ui/sums';
import { getRePayDate, type Payment } from './loan';

/** What the customer wants to know first, in sight above whatever scrolls. `old`: the form has changed since. */
export const LoanHead = ({ old, children }: { old?: boolean; children: ComponentChildren }) => (
  <section class={`loan-head ${old ? 'is-old' : ''}`}>{children}</section>
);

interface PaymentsCardProps {
  title: string;
  /** What each month costs. */
  instalment: string;
  payments: readonly Payment[];
  /** How many payments came before these. */
  from?: number;
  /** The day of the loan's first payment. */
  loanDate: string;
  /** Writes an amount in yuan. */
  money: (yuan: number) => string;
}
/** A part of the schedule, payment by payment. */
export const PaymentsCard = ({ title, instalment, payments, from = 0, loanDate, money }: PaymentsCardProps) => (
  <section class="card payments">
    <div class="card-head">
      <h2>{title}</h2>
      <span>
        月供：
        <b>
          <Amount>{instalment}</Amount>
        </b>
      </span>
    </div>
    <table class="table">
      <thead>
        <tr>
          {['还款日', '月利息', '月还本金', '未还本金'].map((head) => (
            <th key={head} scope="col">
              {head}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {payments.map(({ interest, principal, unpaid }, at) => (
          <tr key={at}>
            <td>
              <b>{from + at + 1}</b> {getRePayDate(loanDate, from + at)}
            </td>
            {[interest, principal, unpaid].map((yuan, column) => (
              <td key={column}>
                <Amount>{money(yuan)}</Amount>
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  </section>
);
