import { Phone } from 'lucide-preact';
import { do_call } from '../input';
import { Code, Icon } from './pieces';

/**
 * A phone number that a tap calls, without also opening or ticking the list entry around it. Draws nothing without a
 * number.
 */
export const Tel = ({ number }: { number: string | undefined }) =>
  number ? (
    <button
      type="button"
      class="tel"
      aria-label={`拨打 ${number}`}
      onClick={(event) => {
        event.stopPropagation();
        do_call(number);
      }}
    >
      <Icon icon={Phone} small /> <Code>{number}</Code>
    </button>
  ) : null;
