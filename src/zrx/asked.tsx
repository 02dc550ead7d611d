import './asked.css';
import type { ComponentChildren } from 'preact';
import { dayText, format, parseDate } from '../common/dates';
import { amountText } from '../common/money';
import { Entry, Row, Tag } from '../common/ui/pieces';

/** What every approval tells at a glance: who asks, for what, how much, since when. */
export interface Asked {
  who: string;
  what: string;
  amount?: number | string;
  /** Who filled it in. */
  by?: string;
  since?: string;
  number?: string;
}
interface AskedProps {
  of: Asked;
  /** Where it stands. */
  state: ComponentChildren;
}

const momentText = (text?: string) => {
  const date = parseDate(text);
  return date ? format(date, 'MM-dd hh:mm') : '';
};
/** The day of a service's moment. */
export const dayOf = (text?: string | null) => text?.slice(0, 10) ?? '';

/** From here on somebody has waited long. */
const longWait = 3;
export function Waited({ since }: { since?: string }) {
  const days = daysSince(since);
  if (days === undefined) return null;
  return <Tag kind={days < longWait ? 'plain' : 'warn'}>{days > 0 ? `已等${days}天` : '今天'}</Tag>;
}
function daysSince(text?: string) {
  const [from, today] = [parseDate(dayOf(text)), parseDate(dayText())];
  return from && today ? Math.round((today.getTime() - from.getTime()) / 86_400_000) : undefined;
}

const By = ({ of: { by, since, number } }: { of: Asked }) => (
  <div class="facts">
    <span>{by}</span>
    <span>{momentText(since)}</span>
    {number && <span>{number}</span>}
  </div>
);

export const AskedEntry = ({ of: asked, state, onTap }: AskedProps & { onTap: () => void }) => (
  <Entry title={asked.who} tags={state} onTap={onTap}>
    <div class="asked">
      <span>{asked.what}</span>
      <b>{amountText(asked.amount)}</b>
    </div>
    <By of={{ ...asked, number: '' }} />
  </Entry>
);

/** The same above its details, with the reason. */
export const AskedHead = ({ of: asked, state, reason }: AskedProps & { reason?: string }) => (
  <section class="card asked-head">
    <div class="entry-head">
      <h2>{asked.who}</h2>
      {state}
    </div>
    <b>{amountText(asked.amount)}</b>
    <By of={asked} />
    {reason && <p>{reason}</p>}
  </section>
);

/** Names and values to read; what the service left out has no row. */
export const FactRows = ({ of: facts }: { of: Record<string, string | number | null | undefined> }) => (
  <>
    {Object.entries(facts).map(
      ([name, value]) =>
        (value || value === 0) && (
          <Row key={name} label={name}>
            {value}
          </Row>
        ),
    )}
  </>
);
