import { build, serviceAddress } from '../common/build_settings';
import { usedCarKeys } from '../common/module_users';
import { makeSettings } from '../common/settings';

/** Used cars: customers, appraisals, listings, stock. */
export const usedCarSettings = makeSettings({
  SystemCode: 'USC',
  host: serviceAddress('usedCar'),
  secretKey: build.secrets.usedCar,
  appKey: 'acmgtuh',
  queryKeys: usedCarKeys,
});
