import { type CallOptions, call } from '../common/requests';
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
export async function decide({ url, data, failure = '', event, reload, ...rest }: Decision): Promise<void> {
  let lost = false;
  const post = async (quiet: CallOptions) => {
    const answer = await call(url, data, quiet);
    lost = !answer.ok && answer.end === 'lost';
    return answer.ok || lost ? answer : { ...answer, text: failure + answer.text };
  };
  await submit({ ...rest, post, refusal: 'toast', saved: () => fireOpener(event) });
  if (!lost) return;
  fireOpener(event);
  reload();
}
