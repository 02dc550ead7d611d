import { build, serviceAddress } from '../common/build_settings';
import { GetREZUUserInfo } from '../common/module_users';
import { makeSettings } from '../common/settings';

const appKey = 'REZU';

/** After-sales service: repair bills, rescue, work orders. Its service wants the client key twice in an address. */
export const crmSettings = makeSettings({
  SystemCode: 'REZU',
  host: serviceAddress('crm'),
  secretKey: build.secrets.crm,
  appKey,
  ParamsType: 'Object',
  reply: { field: 'status', value: '1', message: ['vErrMsg', 'message'] },
  /** The service-support server, which knows whether a bill runs late, and the article-sharing service. */
  hostDud: serviceAddress('dud'),
  hostZAR: serviceAddress('zar'),
  ZAROpenUrl: build.ZAROpenUrl,
  REZUUserTransAuth: 'REZU.UserTransAuth',
  /** The picture classes of a service type are stored under this key with the type's code behind it. */
  REZUPicClass: 'REZUPicClass',
  REZURptBillStatus: 'BillStatus',
  REZUCachePicDir: 'REZU/OnlinePic',
  REZUCachePicDirOffline: 'REZU/OfflinePic',
  REZUOutBillKey: 'REZU.OUTBill',
  REZUOfflinePicCache: 'REZU.RptPicCache',
  queryKeys() {
    const user = GetREZUUserInfo()?.userinfo;
    return {
      vAppKey: appKey,
      // The service wants this key too, though empty: the signature of a request stands further ahead in the address.
      vSign: '',
      vLoginKey: user?.vLoginKey,
      vToken: user?.vToken,
      nOperatorID: user?.nOperatorID,
    };
  },
});
