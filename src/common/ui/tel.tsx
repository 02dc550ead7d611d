import { Phone } from 'lucide-preact';
import { do_call } from '../input';
import { Code, Icon } from './pieces';

/** A number to call with a tap, which what lies around it does not feel. */
export const Tel = ({ number }: { number: string }) => (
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
);
