/** The maker's edition begins here: an upgrade that is due comes first, then the sign-in. */
import { storeDeviceInfo } from '../../common/launch/device_record';
import { askVersion, demandUpgrade, upgradeDue } from '../../common/launch/version_check';
import { Welcome } from '../../common/launch/welcome';
import { logError } from '../../common/log';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Waiting } from '../../common/ui/pieces';
import { closeWindow, openEMPWindow } from '../../common/windows';
import { mfrsSettings, tooOld } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/login_start': object;
  }
}

async function checkVersion() {
  const installed = await phone.app.version();
  const answer = await askVersion(mfrsSettings.vAppName);
  if (answer.ok && upgradeDue(answer.reply.data, installed))
    return demandUpgrade(answer.reply.data, installed, { mayLeave: true });
  // The sign-in offers the way on without a connection.
  if (!answer.ok) phone.dialogs.toast(answer.text);
  openEMPWindow('launch_mfrs/views/login_mfrs', {}, { slide: 0, shown: () => closeWindow(undefined, { slide: 0 }) });
}

screen('launch_mfrs/views/login_start', {
  settings: mfrsSettings,
  initLoading: async () => {
    await storeDeviceInfo(tooOld).catch((error) => logError('getDeviceInfo', error));
    await checkVersion();
  },
  view: () => (
    <main>
      <Welcome name="素衡" about="厂家移动工作台" />
      <Waiting>正在检查版本...</Waiting>
    </main>
  ),
});
