import { call } from '../common/requests';
import { submit } from '../common/ui/submit';
import { fireOpener } from '../common/windows';

type Submission = Parameters<typeof submit>[0];
interface Decision extends Pick<Submission, 'checks' | 'warn' | 'done' | 'after'> {
  url: string;
  data: object;
  /** What stands before the reason of a refusal. */
  failure?: string;
  /** Makes the list that led here ask again. */
  event: 'refreshPreorders' | 'refreshData';
  /** Shows what the service has now. */
  reload: () => void;
}

/**
 * Takes a decision to the service, once. A refused one leaves all as it was. When only the answer was lost, nobody knows
 * whether it counts: the screens then show what the service has.
 */
export function decide({ url, data, failure = '', event, reload, ...rest }: Decision): Promise<void> {
  const tellList = () => fireOpener(event);
  return submit({
    ...rest,
    async post(quiet) {
      const answer = await call(url, data, quiet);
      return answer.ok || answer.end === 'lost' ? answer : { ...answer, text: failure + answer.text };
    },
    refusal: 'toast',
    saved: tellList,
    lost() {
      tellList();
      reload();
    },
  });
}
