/** Counts the documents that wait for approval, as often as the menu's background items want it. */
import { backgroundItems, isOnline, sendBadges } from '../../common/launch/module_init';
import { GetZORUserInfo } from '../../common/module_users';
import { screen } from '../../common/screen';
import { zrxSettings } from '../zrx_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/ZRXInitPage': { params: { vPageMode: string }; events: { getZRXTIPS: object } };
  }
}

const user = isOnline() ? GetZORUserInfo()?.userinfo : undefined;
const wanted = user ? backgroundItems('ZRX') : [];

const doRefreshMenuTipMsg = () =>
  sendBadges('doRefreshTipMsg', '/ZRXService/GetMenuTipByTransCode', {
    V_OPERATORID: user?.userid,
    V_COMPANYID: user?.companyid,
    vTransCode: '',
  });

screen('zrx/views/ZRXInitPage', {
  settings: zrxSettings,
  initLoading: () => wanted.forEach(doRefreshMenuTipMsg),
  on: { getZRXTIPS: () => wanted.filter(({ vpageparams }) => !vpageparams).forEach(doRefreshMenuTipMsg) },
});
