import { InstallPage, type InstallParams, startInstallPage } from '../../common/launch/install_page';
import { screen } from '../../common/screen';
import { branchSettings, getZORHomeUrl } from '../branch_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_branch/views/checkout': { params: InstallParams };
  }
}

screen('launch_branch/views/checkout', {
  settings: branchSettings,
  initLoading: startInstallPage,
  view: () => (
    <InstallPage
      picture={getZORHomeUrl('/Images/appurl/installpage.png')}
      decline="退出应用"
      offers={({ VCHECKINGFLAG }) => VCHECKINGFLAG !== '1'}
    />
  ),
});
