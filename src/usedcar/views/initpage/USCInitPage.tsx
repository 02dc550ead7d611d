/** Makes the user known to the used-car service. */
import { clearLocalCacheDict } from '../../../common/dictionary';
import { ask, moduleUser, unknownError } from '../../../common/launch/module_init';
import { setUsedCarUserInfo } from '../../../common/module_users';
import { screen } from '../../../common/screen';
import { asReceived } from '../../../common/services';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/initpage/USCInitPage': { params: { vPageMode: string }; events: { getUSCUserInfo: undefined } };
  }
}

/** Each call asks the service anew, even while an earlier request still waits for its answer. */
const signIn = () =>
  moduleUser({
    report: 'getUSCUserCallBack',
    signIn: () => ask('/SysCommon/GetUsedCarUserInfo', { username: usedCarSettings.getSysLoginInfo().loginname }),
    read({ data }) {
      clearLocalCacheDict();
      return data?.userinfo && asReceived(data.userinfo);
    },
    store: setUsedCarUserInfo,
    refusal: unknownError,
  }).start();

screen('usedcar/views/initpage/USCInitPage', {
  settings: usedCarSettings,
  initLoading: signIn,
  on: { getUSCUserInfo: signIn },
});
