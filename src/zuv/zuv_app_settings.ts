import { build, serviceAddress } from '../common/build_settings';
import { getUserInfo, makeSettings } from '../common/settings';

/** Dealer sales: leads, opportunities, customers, orders. */
export const zuvSettings = makeSettings({
  SystemCode: 'ZUV',
  host: serviceAddress('zuv'),
  secretKey: build.secrets.zuv,
  appKey: 'acmgtuh',
  queryKeys: (login) => ({
    companycode: login?.companycode,
    localversion: login?.localversion,
    appname: login?.appname,
    platform: login?.platform,
    vdbtype: login?.dbType,
    nbid: getUserInfo().nbid,
  }),
});
