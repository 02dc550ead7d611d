/** The maker's edition begins here: an upgrade that is due comes first, then the sign-in. */
import { signal } from '@preact/signals';
import { storeDeviceInfo } from '../../common/launch/device_record';
import { askVersion, demandUpgrade, upgradeDue } from '../../common/launch/version_check';
import { Welcome } from '../../common/launch/welcome';
import { logError } from '../../common/log';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Button, Waiting } from '../../common/ui/pieces';
import { inPlace, openEMPWindow } from '../../common/windows';
import { mfrsSettings, tooOld } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/login_start': object;
  }
}

/** False when the user has come back from an upgrade that did not take place. */
const checking = signal(true);

async function checkVersion() {
  checking.value = true;
  const installed = await phone.app.version().catch(() => '1.0.0');
  const answer = await askVersion(mfrsSettings.vAppName);
  if (answer.ok && upgradeDue(answer.reply.data, installed))
    await demandUpgrade(answer.reply.data, installed, { mayLeave: true });
  else {
    // The sign-in offers the way on without a connection.
    if (!answer.ok) phone.dialogs.toast(answer.text);
    await openEMPWindow('launch_mfrs/views/login_mfrs', {}, { ...inPlace, slide: 0 });
  }
  checking.value = false;
}

screen('launch_mfrs/views/login_start', {
  settings: mfrsSettings,
  initLoading: async () => {
    // @outside The sign-in does the same once more.
    await storeDeviceInfo(tooOld).catch((error) => logError('getDeviceInfo', error));
    await checkVersion();
  },
  view: () => (
    <main class="page-body">
      <Welcome name="素衡" about="厂家移动工作台" />
      {checking.value ? (
        <Waiting>正在检查版本...</Waiting>
      ) : (
        <Button kind="main" onTap={checkVersion}>
          重新检查版本
        </Button>
      )}
    </main>
  ),
});
