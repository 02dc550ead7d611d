import { build, serviceAddress } from '../common/build_settings';
import { usedCarKeys } from '../common/module_users';
import { makeSettings } from '../common/settings';

/** The older certificates: the dealer-sales service keeps them, but is asked with the used-car module's code and keys. */
export const certificateSettings = makeSettings({
  SystemCode: 'USC',
  host: serviceAddress('zuv'),
  secretKey: build.secrets.usedCar,
  appKey: 'acmgtuh',
  queryKeys: usedCarKeys,
});
