import { build, serviceAddress } from '../common/build_settings';
import { loginKeys, makeSettings } from '../common/settings';
import { ErrorPop } from '../common/ui/message_box';

/** The maker's edition speaks to field sales. */
export const mfrsSettings = makeSettings({
  vAppName: 'ZRMFRS',
  SystemCode: 'ZOR',
  host: serviceAddress('zor'),
  secretKey: build.secrets.zor,
  appKey: 'lubkree',
  LoginInfoKey: 'Login_Info',
  queryKeys: loginKeys,
});

export const tooOld = '为更好的用户体验，请使用安卓 5.0以上或IOS 10.0以上手机';

/** Says that an upgrade could not be loaded. */
export const downloadFailed = (status: number) => ErrorPop({ message: `版本更新任务失败！${status}`, btn: ['确定'] });
