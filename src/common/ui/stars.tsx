import './stars.css';
import { Star } from 'lucide-preact';
import { Icon } from './pieces';

interface StarsProps {
  of: number;
  lit: number;
  /** Lets the user rate, from 1. */
  onRate?: (star: number) => unknown;
  label: string;
}
/** A rating: so many stars, of which some are lit. */
export const Stars = ({ of, lit, onRate, label }: StarsProps) => {
  const stars = Array.from({ length: of }, (_, at) => at + 1);
  const look = (star: number) => (star <= lit ? 'is-lit' : '');
  return onRate ? (
    <span class="stars" role="radiogroup" aria-label={label}>
      {stars.map((star) => (
        <button
          key={star}
          type="button"
          role="radio"
          class={look(star)}
          aria-checked={star === lit}
          aria-label={`${label} ${star}星`}
          onClick={() => onRate(star)}
        >
          <Icon icon={Star} />
        </button>
      ))}
    </span>
  ) : (
    <span class="stars" role="img" aria-label={`${label} ${lit}星`}>
      {stars.map((star) => (
        <i key={star} class={look(star)}>
          <Icon icon={Star} small />
        </i>
      ))}
    </span>
  );
};
