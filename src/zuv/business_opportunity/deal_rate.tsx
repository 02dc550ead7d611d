import './deal_rate.css';
import { type DealRate, percentOf, rates } from './purchase_intent';

interface DealRateBarProps {
  /** Such as "25%". */
  name: string;
  onChoose: (rate: DealRate) => void;
}
/** How likely the deal is, in five steps to tap. */
export function DealRateBar({ name, onChoose }: DealRateBarProps) {
  const reached = percentOf(name);
  // The current value is written on the bar itself. When it is at an end, that end's own label would only repeat it.
  const end = (label: string) => <span style={{ visibility: name === label ? 'hidden' : undefined }}>{label}</span>;
  return (
    <div class="deal-rate" role="group" aria-label="成交概率">
      {end('0%')}
      <div>
        <i style={{ width: `${reached}%` }} />
        {rates.map((rate) => (
          <button
            key={rate.code}
            type="button"
            aria-label={`成交概率${rate.name}`}
            aria-pressed={rate.name === name}
            class={percentOf(rate.name) <= reached ? 'is-reached' : ''}
            style={{ left: rate.name }}
            onClick={() => onChoose({ vBusinessDealRateName: rate.name, vBusinessDealRate: rate.code })}
          />
        ))}
        <b style={{ left: `${reached}%` }}>{name}</b>
      </div>
      {end('100%')}
    </div>
  );
}
