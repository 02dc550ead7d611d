/** A hidden screen that counts the documents waiting for approval and hands the counts to the main menu. */
import { backgroundItems, isOnline, sendBadges } from '../../common/launch/module_init';
import { screen } from '../../common/screen';
import { approver } from '../approver';
import { menuTips } from '../badges';
import { zrxSettings } from '../zrx_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/ZRXInitPage': {
      params: { vPageMode: string };
      events: {
        /** @outside Counts again for the items that have no parameters. */
        getZRXTIPS: undefined;
      };
    };
  }
}

/** @outside The menu's background items. Each asks for a count of its own, though every count covers all documents. */
const wanted = isOnline() && approver ? backgroundItems('ZRX') : [];
const doRefreshMenuTipMsg = () => sendBadges('doRefreshTipMsg', ...menuTips);

screen('zrx/views/ZRXInitPage', {
  settings: zrxSettings,
  initLoading: () => wanted.forEach(doRefreshMenuTipMsg),
  on: { getZRXTIPS: () => wanted.filter(({ vpageparams }) => !vpageparams).forEach(doRefreshMenuTipMsg) },
});
