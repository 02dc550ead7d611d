import { build, serviceAddress } from '../common/build_settings';
import { errorText, writelog } from '../common/log';
import { phone } from '../common/phone';
import { getHostFullStr } from '../common/requests';
import { getUserInfo, loginKeys, makeSettings } from '../common/settings';

/** The dealer edition's own screens speak to the dealer-sales service, and to field sales with the same key. */
export const dealerSettings = makeSettings({
  vAppName: 'ZRDealerApp',
  SystemCode: 'ZUV',
  host: serviceAddress('zuv'),
  hostZor: serviceAddress('zor'),
  hostUC: serviceAddress('usedCar'),
  secretKey: build.secrets.zuv,
  appKey: 'zrcxdms',
  zeduraIosUrl: 'iZedura://',
  queryKeys: (login) => ({
    loginid: login ? getUserInfo().loginid : '',
    ...loginKeys(login),
    vdbtype: login?.dbType,
  }),
});

export const getZORHomeUrl = (path: string) => getHostFullStr(dealerSettings.hostZor) + path;

/** Leaves nothing of the former user: every stored record, and the service photos. */
export async function clearAllCache(): Promise<void> {
  phone.store.clear();
  try {
    const found = await phone.files.kind('_doc/tmp/REZU');
    if (!found) return writelog('clearPicCache err', 'REZU');
    writelog('clearPicCache', '1');
    await phone.files.remove('_doc/tmp/REZU');
  } catch (error) {
    writelog('clearPicCache err', errorText(error));
  }
}
