import { build, serviceAddress } from '../common/build_settings';
import { loginKeys, makeSettings } from '../common/settings';

/** Approvals of the maker's staff. */
export const zrxSettings = makeSettings({
  SystemCode: 'ZRX',
  host: serviceAddress('zrx'),
  secretKey: build.secrets.zrx,
  appKey: 'gnetapb',
  queryKeys: loginKeys,
});
