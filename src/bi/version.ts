import { build } from '../common/build_settings';
import { clearLocalCacheDict } from '../common/dictionary';
import { demandUpgrade } from '../common/launch/version_check';
import { phone } from '../common/phone';

/** @outside Leads to the newest version of the dashboards, whenever it isn't the installed one. */
export function zrbi_checkVersion(installed: string, newest: string, showMessage = false): true {
  if (installed !== newest) {
    demandUpgrade({ VVERSION: newest, VAPKURL: build.zrbiDownloadUrl }, installed, { mayLeave: true });
    return true;
  }
  if (showMessage) phone.dialogs.alert('恭喜您!您的系统已经是最新版本!', '系统提示');
  // @outside Only on an iPhone are the dashboards' lists of choices read anew after this.
  if (phone.device.platform === 'IOS') clearLocalCacheDict();
  return true;
}
