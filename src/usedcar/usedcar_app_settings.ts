import { build, serviceAddress } from '../common/build_settings';
import { GetUsedCarUserInfo } from '../common/module_users';
import { loginKeys, makeSettings } from '../common/settings';

/** Used cars: customers, appraisals, listings, stock. */
export const usedCarSettings = makeSettings({
  SystemCode: 'USC',
  host: serviceAddress('usedCar'),
  secretKey: build.secrets.usedCar,
  appKey: 'acmgtuh',
  queryKeys(login) {
    const user = GetUsedCarUserInfo();
    return { ...loginKeys(login), ...(user && { vdid: user.vdid, vbid: user.vdid, vuserid: user.nuserid }) };
  },
});
