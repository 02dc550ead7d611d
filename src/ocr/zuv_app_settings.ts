import { build, serviceAddress } from '../common/build_settings';
import { usedCarKeys } from '../common/module_users';
import { makeSettings } from '../common/settings';

/** The older certificates: kept by the dealer-sales service, asked for with the used-car module's keys and caches. */
export const certificateSettings = makeSettings({
  SystemCode: 'USC',
  host: serviceAddress('zuv'),
  secretKey: build.secrets.usedCar,
  appKey: 'acmgtuh',
  queryKeys: usedCarKeys,
});
