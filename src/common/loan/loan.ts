import { addMonth, compactDay } from '../weeks';

/** Money in yuan that is paid back month by month in equal instalments, perhaps after some months of interest alone. */
export interface Loan {
  principal: number;
  /** A month's, as a fraction. */
  rate: number;
  months: number;
  /** How many of these months come before the first instalment. */
  buffer: number;
}

export function instalmentOf({ principal, rate, months, buffer }: Loan): number {
  const paying = months - buffer;
  if (rate === 0) return principal / paying;
  const growth = (1 + rate) ** paying;
  return (principal * rate * growth) / (growth - 1);
}

export interface Payment {
  amount: number;
  interest: number;
  principal: number;
  /** What is still owed after this payment. */
  unpaid: number;
}
/** Amounts are not rounded here, only where they are shown. */
export function paymentsOf(loan: Loan): Payment[] {
  const instalment = instalmentOf(loan);
  let repaid = 0;
  return Array.from({ length: loan.months }, (_, at) => {
    const interest = (loan.principal - repaid) * loan.rate;
    const amount = at < loan.buffer ? interest : instalment;
    repaid += amount - interest;
    // Rounding may leave a tiny amount below 0 after the last payment, which would be shown as "-0.00".
    return { amount, interest, principal: amount - interest, unpaid: Math.abs(loan.principal - repaid) };
  });
}

/** What a customer saves by a rate below the full one, month by month, at today's value. */
export function subsidyOf(loan: Loan, fullRate: number): number {
  const full = paymentsOf({ ...loan, rate: fullRate });
  return paymentsOf(loan).reduce(
    (sum, { amount }, at) => sum + (full[at]!.amount - amount) / (1 + fullRate) ** (at + 1),
    0,
  );
}

/** The day of the payment so many months after the first one, as "yyyy/MM/dd"; in a shorter month its last day. */
export const getRePayDate = (first: string, months: number) => addMonth(compactDay(first), months).replaceAll('-', '/');
