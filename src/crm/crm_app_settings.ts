import { build, serviceAddress } from '../common/build_settings';
import { GetREZUUserInfo } from '../common/module_users';
import { makeSettings } from '../common/settings';

const appKey = 'REZU';

/** After-sales service: repair bills, rescue, work orders. Its service wants the client key twice. */
export const crmSettings = makeSettings({
  SystemCode: 'REZU',
  host: serviceAddress('crm'),
  secretKey: build.secrets.crm,
  appKey,
  ParamsType: 'Object',
  reply: { field: 'status', value: '1', message: ['vErrMsg', 'message'] },
  REZUUserTransAuth: 'REZU.UserTransAuth',
  REZUPicClass: 'REZUPicClass',
  REZURptBillStatus: 'BillStatus',
  queryKeys() {
    const user = GetREZUUserInfo()?.userinfo;
    return {
      vAppKey: appKey,
      vSign: '',
      vLoginKey: user?.vLoginKey,
      vToken: user?.vToken,
      nOperatorID: user?.nOperatorID,
    };
  },
});
