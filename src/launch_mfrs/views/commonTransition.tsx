/**
 * The maker's menu items for pages of the web open this screen, which goes on to the page. The menu stays in sight
 * behind.
 */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { build, outsideAddress } from '../../common/build_settings';
import { type HandOverParams, handOver } from '../../common/launch/hand_over';
import { GetZORUserInfo } from '../../common/module_users';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { showMask } from '../../common/ui/mask';
import { mfrsSettings } from '../mfrs_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_mfrs/views/commonTransition': { params: HandOverParams };
  }
}

/** Proves to the page where its visitor comes from. */
function signed(key: string) {
  const timestamp = String(Date.now());
  return { sign: bytesToHex(sha256(utf8ToBytes(timestamp + key))), timestamp };
}

/** "0" head office, "1" business office with its names; the last organisation decides. */
function organisation() {
  const last = GetZORUserInfo()?.bussinessinfo?.findLast(({ ORGTYPE }) => ORGTYPE === 'A10');
  if (!last) return {};
  if (String(last.PARENTID) === '0') return { userType: '0' };
  return { userType: '1', organname: `[${last.ORGNAMES || last.BUSSINESSNAME}]` };
}

const pages = {
  /** The big-data dashboard. */
  'COMAPP-CJ-020': {
    address: outsideAddress(build.BIBDOpenUrl),
    query: () => ({ ...signed(build.BIBDKey), ...organisation() }),
  },
  /** The parts catalogue. */
  APP_ZR_EPC_02: {
    address: outsideAddress(build.EPCOpenUrl),
    params() {
      // @outside The page gets the record's own text, and an empty record counts as missing.
      const EPCUserInfo = phone.store.get(mfrsSettings.EPCUserInfoKey);
      return EPCUserInfo && EPCUserInfo !== '{}' ? { EPCUserInfo } : null;
    },
  },
  /** The spare-parts overview. */
  'COMAPP-CJ-021': { address: outsideAddress(build.BJJYGKOpenUrl), query: () => signed(build.BJJYGKKey) },
  /** The dealers' shops, seen from afar. */
  APP_ZR_DEALER_REMOTETOUR: {
    address: outsideAddress(build.RemoteTourUrl),
    query: () => ({ userId: GetZORUserInfo()?.userinfo.userid }),
  },
};

const { initLoading } = handOver(pages, 'launch_mfrs/views/commonWebview', phone.dialogs.toast);

screen('launch_mfrs/views/commonTransition', {
  settings: mfrsSettings,
  initLoading() {
    showMask('正在加载中...');
    return initLoading();
  },
});
