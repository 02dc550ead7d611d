import { type MineLauncher, MinePage, startMine } from '../../common/launch/mine';
import { screen } from '../../common/screen';
import { branchSettings } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/mine': object;
  }
}

const launcher: MineLauncher = {
  appName: branchSettings.vAppName,
  signIn: 'launch_branch/views/login_branch',
  installPage: 'launch_branch/views/checkout',
  versionNotes: 'launch_branch/views/version_explain',
  feedback: 'launch_branch/views/feedback',
};

screen('launch_branch/views/mine', {
  settings: branchSettings,
  initLoading: () => startMine(launcher),
  view: () => <MinePage of={launcher} />,
});
