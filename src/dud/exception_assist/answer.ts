import type { Check } from '../../common/checks';
import { submit } from '../../common/ui/submit';
import { closeWindow, fire } from '../../common/windows';
import { askSupport, supportUser } from '../service';

interface AssistAnswer {
  path: '/interven/app/feedback' | '/interven/app/reject';
  checks: Check[];
  question: string;
  data: object;
}
/** Answers a request for help. With the answer the request is done, so its page closes too. */
export const answerAssist = ({ path, checks, question, data }: AssistAnswer) =>
  submit({
    checks,
    warn: 'toast',
    question,
    post: (quiet) => askSupport(path, { userId: supportUser().id, ...data }, quiet),
    after() {
      fire('dud/views/exception_assist/exception_assist_list', 'refreshList');
      closeWindow('dud/views/exception_assist/exception_assist_details');
      closeWindow();
    },
  });
