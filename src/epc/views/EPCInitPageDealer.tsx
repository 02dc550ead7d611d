/** Signs every dealer in to the parts catalogue with the one account that the dealers have there. */
import { build } from '../../common/build_settings';
import { getDateFormatYYYYMMDDHH } from '../../common/dates';
import { unknownError } from '../../common/launch/module_init';
import { screen } from '../../common/screen';
import { catalogueUser } from '../catalogue_user';
import { epcSettings } from '../epc_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'epc/views/EPCInitPageDealer': {
      params: { vPageMode: string; vSysMode: string };
      events: { getEPCUserInfo: undefined };
    };
  }
}

const user = catalogueUser({
  path: '/epc/user/loginFromEpcD',
  secret: build.secrets.epcDealer,
  sysname: epcSettings.SystemCodeDealer,
  account: () => build.epcDealerAccount,
  // Unlike the maker's, this hour has no leading zero.
  hour: getDateFormatYYYYMMDDHH,
  read: ({ data }) => (data?.token ? { userinfo: data.token } : null),
  refusal: unknownError,
});

screen('epc/views/EPCInitPageDealer', {
  settings: epcSettings,
  initLoading: user.start,
  on: { getEPCUserInfo: user.again },
});
