import { serviceAddress } from '../common/build_settings';
import { loginKeys, makeSettings } from '../common/settings';

/** The outside parts catalogue. Its sign-in proves itself by `vsign`, so its requests have no secret of their own. */
export const epcSettings = makeSettings({
  SystemCode: 'EPC',
  SystemCodeDealer: 'EPCDMS',
  SystemCodeMfrs: 'EPCTDS',
  host: serviceAddress('epc'),
  secretKey: '',
  appKey: 'zrcxepc',
  nTimeout: 80000,
  ParamsType: 'JsonObject',
  ContentType: 'application/json',
  userAgentEPC: 'pc',
  reply: { field: 'status', value: 'S', message: ['msg', 'message'] },
  queryKeys: loginKeys,
});
