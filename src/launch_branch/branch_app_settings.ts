import { build, serviceAddress } from '../common/build_settings';
import { getHostFullStr } from '../common/requests';
import { getUserInfo, loginKeys, makeSettings, readRecord } from '../common/settings';

/** Second-tier outlets and spare-parts centres, who speak to field sales alone. */
export const branchSettings = makeSettings({
  vAppName: 'ZRDealerApp',
  SystemCode: 'ZUV',
  host: serviceAddress('zor'),
  secretKey: build.secrets.branch,
  appKey: 'zrcxdmsbranch',
  LoginInfoKey: 'Branch_Login_Info',
  queryKeys: (login) => ({ loginid: login ? getUserInfo().loginid : '', ...loginKeys(login) }),
});

export const getZORHomeUrl = (path: string) => getHostFullStr(branchSettings.host) + path;
/** "0" an outlet, "1" a centre: whoever signed in last. */
export const signedInAs = () =>
  String(readRecord<{ netWorkIndex?: string }>(branchSettings.LoginInfoKey)?.netWorkIndex ?? '0') as '0' | '1';
