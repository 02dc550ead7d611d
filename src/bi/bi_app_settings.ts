import { build, serviceAddress } from '../common/build_settings';
import { loginKeys, makeSettings } from '../common/settings';

/** Dashboards of sales, orders, scheduling and stock. */
export const biSettings = makeSettings({
  SystemCode: 'BI',
  host: serviceAddress('bi'),
  secretKey: build.secrets.bi,
  appKey: build.clientKeys.bi,
  queryKeys: loginKeys,
});
