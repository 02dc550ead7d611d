/** Counts the documents that wait for approval, as often as the menu's background items want it. */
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
        getZRXTIPS: object;
      };
    };
  }
}

const wanted = isOnline() && approver ? backgroundItems('ZRX') : [];
const doRefreshMenuTipMsg = () => sendBadges('doRefreshTipMsg', ...menuTips);

screen('zrx/views/ZRXInitPage', {
  settings: zrxSettings,
  initLoading: () => wanted.forEach(doRefreshMenuTipMsg),
  on: { getZRXTIPS: () => wanted.filter(({ vpageparams }) => !vpageparams).forEach(doRefreshMenuTipMsg) },
});
