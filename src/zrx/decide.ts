import type { Check } from '../common/checks';
import type { Answer, CallOptions } from '../common/requests';
import type { Draft } from '../common/ui/draft';
import { findIn, isOther, submit } from '../common/ui/submit';
import { fireOpener } from '../common/windows';
import type { Asked } from './services';

interface Decision<R extends Asked> {
  /** What is decided, as the user sees it. */
  on: R;
  checks?: readonly Check[];
  warn?: 'toast';
  /** What he has typed about it. */
  draft: Draft;
  post: (quiet: CallOptions) => Promise<Answer<object>>;
  /** Asks for the record again. */
  read: (quiet: CallOptions) => Promise<Answer<{ datalist?: R[] }>>;
  /** The record has gone where this decision leads, and no colleague's. */
  isMine: (now: R) => boolean;
  reread: () => unknown;
  /** Makes the list that led here ask again. */
  event: 'refreshPreorders' | 'refreshData';
  /** What stands before the reason of a refusal. */
  failure?: string;
  done?: string;
  after: () => void;
}

/** Takes a decision to the service. It counts once the record has moved on by it. */
export const decide = <R extends Asked>({
  on,
  post,
  read,
  isMine,
  event,
  failure = '',
  ...rest
}: Decision<R>): Promise<void> =>
  submit({
    ...rest,
    async post(quiet) {
      const answer = await post(quiet);
      return answer.ok || answer.end === 'lost' ? answer : { ...answer, text: failure + answer.text };
    },
    look: (quiet) =>
      findIn(read(quiet), ({ datalist = [] }) =>
        datalist.slice(0, 1).some((now) => isOther(now.VFINISHSTATE, on.VFINISHSTATE) && isMine(now)),
      ),
    refusal: 'toast',
    changed: () => fireOpener(event),
  });
