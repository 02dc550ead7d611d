import { build, serviceAddress } from '../common/build_settings';
import { getUserInfo, loginKeys, makeSettings } from '../common/settings';

/** Dealer sales: leads, opportunities, customers, orders. */
export const zuvSettings = makeSettings({
  SystemCode: 'ZUV',
  host: serviceAddress('zuv'),
  secretKey: build.secrets.zuv,
  appKey: 'acmgtuh',
  queryKeys: (login) => ({ ...loginKeys(login), vdbtype: login?.dbType, nbid: getUserInfo().nbid }),
});
