import type { Check } from '../common/checks';
import type { Answer, CallOptions } from '../common/requests';
import type { Draft } from '../common/ui/draft';
import { findIn, isOther, submit } from '../common/ui/submit';
import { fireOpener } from '../common/windows';
import type { Asked } from './services';

interface Decision {
  /** What is decided, as the user sees it. */
  on: Asked;
  checks?: readonly Check[];
  warn?: 'toast';
  /** What he has typed about it. */
  draft: Draft;
  post: (quiet: CallOptions) => Promise<Answer<object>>;
  /** Asks for the record again. */
  read: (quiet: CallOptions) => Promise<Answer<{ datalist?: Asked[] }>>;
  reread: () => unknown;
  /** Makes the list that led here ask again. */
  event: 'refreshPreorders' | 'refreshData';
  /** What stands before the reason of a refusal. */
  failure?: string;
  done?: string;
  after: () => void;
}

/** Takes a decision to the service. It counts once the record has moved on. */
export const decide = ({ on, post, read, event, failure = '', ...rest }: Decision): Promise<void> =>
  submit({
    ...rest,
    async post(quiet) {
      const answer = await post(quiet);
      return answer.ok || answer.end === 'lost' ? answer : { ...answer, text: failure + answer.text };
    },
    look: (quiet) => findIn(read(quiet), ({ datalist }) => isOther(datalist?.[0]?.VFINISHSTATE, on.VFINISHSTATE)),
    refusal: 'toast',
    changed: () => fireOpener(event),
  });
