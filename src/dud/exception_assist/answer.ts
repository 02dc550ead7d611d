import type { Check } from '../../common/checks';
import type { Answer, CallOptions } from '../../common/requests';
import { findIn, newState, submit } from '../../common/ui/submit';
import { closeWindow, fire } from '../../common/windows';
import { askSupport, supportUser } from '../service';

interface AssistAnswer {
  assistID: string;
  checks: Check[];
  question: string;
  /** What the user has filled in. */
  typed: object;
  post: (quiet: CallOptions) => Promise<Answer<object>>;
}
const page = 'dud/views/exception_assist/exception_assist_details';
/** Answers a request for help. With the answer the request is done, so its page closes too. */
export const answerAssist = ({ assistID, typed, ...answer }: AssistAnswer) =>
  submit({
    ...answer,
    warn: 'toast',
    proof: newState(
      (quiet) =>
        findIn(
          askSupport('/interven/app/assistList', { userId: supportUser().id, feedbackType: '0' }, quiet),
          ({ data }) => (data?.some((assist) => assist.assistID === assistID) ? 'waiting' : 'answered'),
        ),
      'waiting',
      ['answered'],
      typed,
    ),
    changed(isDone) {
      fire('dud/views/exception_assist/exception_assist_list', 'refreshList');
      if (!isDone) fire(page, 'refreshList');
    },
    after() {
      closeWindow(page);
      closeWindow();
    },
  });
