import { GetZORUserInfo, type Organisation } from '../common/module_users';

/** The user's id in field sales, which requests want as the operator's. */
export const operatorId = (): string => GetZORUserInfo()?.userinfo.userid ?? '';

const organisations = () => GetZORUserInfo()?.bussinessinfo ?? [];

/** @outside The types of organisations that keep vehicles. "C20" is used nowhere else. */
const keepers = ['A10', 'C10', 'C20', 'B10'];
/** @outside The organisation for which the user scans and checks vehicles: the first of his that keeps any. */
export const getBussinessInfo = () => organisations().find(({ ORGTYPE }) => keepers.includes(ORGTYPE));

/** The maker's headquarters, one of its business offices, a dealer, a conversion warehouse, a carrier. */
export type Role = 'company' | 'sdc' | 'dea' | 'warehouse' | 'carrier';
const roles: Record<string, Role> = { B10: 'dea', C10: 'warehouse', B40: 'carrier' };
function roleIn({ ORGTYPE, PARENTID }: Organisation): Role | undefined {
  if (ORGTYPE !== 'A10') return roles[ORGTYPE];
  return String(PARENTID) === '0' ? 'company' : 'sdc';
}

/** The user's role on a screen: the last of his organisations that has one of the roles that count there. */
export function roleOf(...counting: Role[]): { role: Role; organisation: Organisation } | undefined {
  const found = organisations().flatMap((organisation) => {
    const role = roleIn(organisation);
    return role && counting.includes(role) ? [{ role, organisation }] : [];
  });
  return found.at(-1);
}

/** The user's own dealer, or "" if he belongs to none. */
export const zorDealerId = () => roleOf('dea')?.organisation.BUSSINESSID ?? '';

/** The dealers whose business the user sees: his own firm, the dealers of his office, or "" for all. */
export function dealerScope() {
  const { role = '', organisation } = roleOf('dea', 'sdc') ?? {};
  const dealerId = role === 'sdc' ? GetZORUserInfo()!.dealerList : organisation?.BUSSINESSID;
  return { role, dealerId: dealerId ?? '' };
}
