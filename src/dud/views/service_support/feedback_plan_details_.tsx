/** An expert sends his solution. */
import { type FeedbackScreen, feedbackScreen } from '../../service_support/feedback';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/feedback_plan_details_': FeedbackScreen;
  }
}

feedbackScreen('dud/views/service_support/feedback_plan_details_', {
  title: '反馈解决方案',
  label: '解决方案',
  hint: '请说明故障原因和处理步骤',
  solved: true,
  empty: '请填写解决方案内容!',
});
