/** An expert says that he could not solve the problem, and why. */
import { type FeedbackScreen, feedbackScreen } from '../../service_support/feedback';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/feedback_unsolve_details_': FeedbackScreen;
  }
}

feedbackScreen('dud/views/service_support/feedback_unsolve_details_', {
  title: '反馈未解决',
  label: '未解决说明',
  hint: '请说明已经尝试的办法和建议',
  solved: false,
  empty: '请填写未解决说明!',
});
