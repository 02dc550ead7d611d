import { GetZORUserInfo, type Organisation } from '../common/module_users';

/** Who works here, as the field-sales service knows him: its requests want it as the operator. */
export const operatorId = (): string => GetZORUserInfo()?.userinfo?.userid ?? '';

const organisations = () => GetZORUserInfo()?.bussinessinfo ?? [];

/** @outside Whoever keeps vehicles. Nothing else here knows "C20". */
const keepers = ['A10', 'C10', 'C20', 'B10'];
/** @outside The organisation that he scans and checks vehicles for: the first that keeps any. */
export const getBussinessInfo = () => organisations().find(({ ORGTYPE }) => keepers.includes(ORGTYPE));

/** The maker's headquarters, one of its business offices, a dealer, a conversion warehouse, a carrier. */
export type Role = 'company' | 'sdc' | 'dea' | 'warehouse' | 'carrier';
const roles: Record<string, Role> = { B10: 'dea', C10: 'warehouse', B40: 'carrier' };
function roleIn({ ORGTYPE, PARENTID }: Organisation): Role | undefined {
  if (ORGTYPE !== 'A10') return roles[ORGTYPE];
  return String(PARENTID) === '0' ? 'company' : 'sdc';
}

/** For whom he looks at a screen: of his organisations with one of the roles that count there, the last. */
export function roleOf(...counting: Role[]): { role: Role; organisation: Organisation } | undefined {
  const found = organisations().map((organisation) => ({ role: roleIn(organisation), organisation }));
  return found.findLast(({ role }) => role && counting.includes(role)) as ReturnType<typeof roleOf>;
}

/** The dealers whose business he sees: his own firm, his office's dealers as they were stored, or "" for all. */
export function dealerScope() {
  const { role = '', organisation } = roleOf('dea', 'sdc') ?? {};
  const dealerId = role === 'sdc' ? GetZORUserInfo()!.dealerList : organisation?.BUSSINESSID;
  return { role, dealerId: dealerId ?? '' };
}
