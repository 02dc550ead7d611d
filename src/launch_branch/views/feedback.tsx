import { FeedbackPage } from '../../common/launch/feedback';
import { screen } from '../../common/screen';
import { getUserInfo } from '../../common/settings';
import { branchSettings, signedInAs } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/feedback': object;
  }
}

const code = () => (signedInAs() === '1' ? getUserInfo().companycode : getUserInfo().bussinesscode);

screen('launch_branch/views/feedback', {
  settings: branchSettings,
  view: () => <FeedbackPage code={code()} />,
});
