import { GetZOZODUserInfo, type SupportUser } from '../common/module_users';
import { type Answer, type CallOptions, call, type Reply } from '../common/requests';
import { support } from './dud_app_settings';

/** The user as service support knows him; nobody offline. */
export const supportUser = (): Partial<SupportUser> => GetZOZODUserInfo() ?? {};

const nobody: Answer<Reply> = { ok: false, end: 'unsent', text: '服务支持用户尚未登录，请返回主菜单重试', reply: {} };

/**
 * Asks the service-support service, for the user's own side of the network unless the data name another `model`. Without
 * a support user nothing is sent, and only a form says so.
 */
export async function askSupport(path: string, data: object, options?: CallOptions): Promise<Answer<Reply>> {
  const user = GetZOZODUserInfo();
  return user ? call(path, { model: user.vregistWay ?? '', ...data }, { ...support, ...options }) : nobody;
}
