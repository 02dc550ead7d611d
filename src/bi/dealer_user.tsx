import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { loginsOf } from '../common/launch/menu_modules';
import { GetZORUserInfo } from '../common/module_users';
import { GetMenuCache, getUserInfo } from '../common/settings';
import { Failed, Waiting } from '../common/ui/pieces';
import { fire } from '../common/windows';

/** Dealers' staff are asked for by what the field-sales service knows of them: their ids, and the group of their dealer. */
export function dealerUser() {
  const { userinfo, bussinessinfo } = GetZORUserInfo() ?? {};
  const { VBLOCID: group, VBLOCCODE: groupCode } = bussinessinfo?.[0] ?? {};
  return { userid: userinfo?.userid, companyid: userinfo?.companyid, group, groupCode };
}

/** An id of nothing comes as "", 0 or "0". */
export const isSet = (id: string | number | null | undefined) => Number(id ?? 0) !== 0;

/** "01" is a general manager, "59" the chairman of a dealer group. */
export const postOf = (user = getUserInfo()) => String(user.vpost?.[0]?.vPostCode ?? '');
/** Sees his whole group, or one of its dealers. */
export function leadsGroup() {
  const { companyid, group } = dealerUser();
  return postOf() === '59' && isSet(companyid) && isSet(group);
}

const known = () => isSet(dealerUser().userid);
/** While the user is missing: whether there is still hope. */
const missing = signal<'awaited' | 'late'>();
function ask() {
  missing.value = 'awaited';
  setTimeout(() => missing.peek() && (missing.value = 'late'), 10000);
  for (const UserName of loginsOf((GetMenuCache() ?? []).flatMap(({ menusub }) => menusub ?? [])))
    fire('zor/views/initpage/ZORInitPage', 'getZORUserInfo', { UserName });
}
/**
 * Before anything is asked for him. His record comes some time after the sign-in, and not at all when the line broke:
 * then it is asked for again.
 */
export async function dealerUserKnown(): Promise<void> {
  if (known()) return;
  ask();
  while (!known()) await new Promise((later) => setTimeout(later, 500));
  missing.value = undefined;
}
/** What waits for `dealerUserKnown`. */
export function WithDealerUser({ children }: { children: ComponentChildren }) {
  if (missing.value === 'awaited') return <Waiting>正在获取用户信息</Waiting>;
  if (missing.value === 'late') return <Failed onRetry={ask}>获取用户信息失败</Failed>;
  return <>{children}</>;
}
