import type { Check } from '../../common/checks';
import { phone } from '../../common/phone';
import type { Answer, CallOptions } from '../../common/requests';
import type { Draft } from '../../common/ui/draft';
import { submit } from '../../common/ui/submit';
import { closeWindow, fireOpener } from '../../common/windows';
import type { LeadFilter } from './filter';

/** What a form about one lead is opened with. */
export interface LeadParams {
  vclueId: string;
  /** The lead's stamp as the list has read it: the service refuses what was decided on an older one. */
  updDTstamp?: string;
  /** The list's filter, which it gets back. */
  filterD?: LeadFilter;
}

export type Post = (quiet: CallOptions) => Promise<Answer<object>>;
/** Sends a change. `reached` runs unless it is sure that the service knows nothing of it. */
export const sending =
  (post: Post, reached: (answer: Answer<object>) => void): Post =>
  async (quiet) => {
    const answer = await post(quiet);
    if (answer.ok || answer.end !== 'unsent') reached(answer);
    return answer;
  };

interface Change {
  checks: readonly Check[];
  post: Post;
  saved?: () => void;
  done: string;
}
/**
 * The road of every form about leads: checked, sent, confirmed, and back to the list, which looks again. It does so too
 * when the form is left after a refusal or a lost answer: what it shows may then be out of date.
 */
export function leadForm(filterD: LeadFilter | undefined, draft: Draft) {
  let outdated = false;
  function leave() {
    draft.drop();
    if (outdated) fireOpener('reSearch', filterD);
    closeWindow();
  }
  phone.windows.onBack(leave);
  const told = (post: Post) =>
    sending(post, ({ ok }) => {
      outdated = true;
      if (ok) draft.drop();
    });
  return {
    leave,
    send: ({ post, ...change }: Change) => submit({ ...change, post: told(post), after: leave }),
  };
}
