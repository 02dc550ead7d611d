import { InstallPage, type InstallParams, startInstallPage } from '../../common/launch/install_page';
import { getHostFullStr } from '../../common/requests';
import { screen } from '../../common/screen';
import { downloadFailed, mfrsSettings } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/checkout': { params: InstallParams };
  }
}

screen('launch_mfrs/views/checkout', {
  settings: mfrsSettings,
  initLoading: startInstallPage,
  view: () => (
    <InstallPage
      picture={`${getHostFullStr(mfrsSettings.host)}/Images/appurl/installpage_ex.png`}
      decline="关闭"
      downloadFailed={downloadFailed}
    />
  ),
});
