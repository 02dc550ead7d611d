import { build, serviceAddress } from '../common/build_settings';
import { GetZORUserInfo } from '../common/module_users';
import { loginKeys, makeSettings } from '../common/settings';

/** Field sales: stock checks, scans, visits, reports, market activities. */
export const zorSettings = makeSettings({
  SystemCode: 'ZOR',
  host: serviceAddress('zor'),
  secretKey: build.secrets.zor,
  appKey: 'lubkree',
  queryKeys(login) {
    const user = GetZORUserInfo()?.userinfo;
    return { tdscompanyid: user ? user.companyid : '0', tdsuserid: user ? user.userid : '0', ...loginKeys(login) };
  },
});
