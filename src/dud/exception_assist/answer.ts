import type { Check } from '../../common/checks';
import type { Answer, CallOptions } from '../../common/requests';
import type { Draft } from '../../common/ui/draft';
import { findIn, submit } from '../../common/ui/submit_old';
import { closeWindow, fire } from '../../common/windows';
import { askSupport, supportUser } from '../service';

interface AssistAnswer {
  assistID: string;
  draft: Draft;
  checks: Check[];
  question: string;
  post: (quiet: CallOptions) => Promise<Answer<object>>;
}
const page = 'dud/views/exception_assist/exception_assist_details';
/** Answers a request for help. With the answer the request is done, so its page closes too. */
export const answerAssist = ({ assistID, ...answer }: AssistAnswer) =>
  submit({
    ...answer,
    warn: 'toast',
    look: (quiet) =>
      findIn(
        askSupport('/interven/app/assistList', { userId: supportUser().id, feedbackType: '1' }, quiet),
        ({ data }) => data?.some((assist) => assist.assistID === assistID),
      ),
    changed() {
      fire('dud/views/exception_assist/exception_assist_list', 'refreshList');
      fire(page, 'refreshList');
    },
    after() {
      closeWindow(page);
      closeWindow();
    },
  });
