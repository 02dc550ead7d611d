import { Phone } from 'lucide-preact';
import { do_call } from '../input';
import { Code, Icon } from './pieces';

/** A number to call with a tap, which what lies around it does not feel. Nothing where there is none. */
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
