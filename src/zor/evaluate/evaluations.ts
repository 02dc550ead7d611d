import { menuParam } from '../../common/menu_param';
import { call } from '../../common/requests';
import { type Role, roleOf } from '../user';

/** Receivers evaluate how their vehicles were delivered. This says which of the evaluations are asked for. */
export interface Query {
  beginDate: string;
  endDate: string;
  /** Whose evaluations: "01" the maker's, "02" an office's, "03" a dealer's, "04" a warehouse's, "05" the second-tier network's, "06" a carrier's. */
  vOrgType: string;
  vOrgID: string;
}
/** By item, by receiving unit, by carrier, by the locations of one dealer. */
export type QueryType = '01' | '02' | '03' | '04';

const codes: Record<Role, string> = { company: '01', sdc: '02', dea: '03', warehouse: '04', carrier: '06' };
/** Whose evaluations the user may see. The menu item for the second-tier network overrides his own type. */
export function evaluationScope(): Pick<Query, 'vOrgType' | 'vOrgID'> {
  const { role, organisation } = roleOf('company', 'sdc', 'dea', 'warehouse', 'carrier') ?? {};
  const { vBranchType } = menuParam() ?? {};
  const own = role ? codes[role] : '';
  return {
    vOrgType: vBranchType === '02' ? '05' : own,
    vOrgID: organisation?.BUSSINESSID ?? '',
  };
}

/** The query with the names that requests use. */
export const asked = ({ vOrgType = '', vOrgID = '', beginDate = '', endDate = '' }: Partial<Query>) => ({
  vOrgType,
  vOrgID,
  vBeginDate: beginDate,
  vEndDate: endDate,
});
export const GetEvaluateList = (vQueryType: QueryType, query: Partial<Query>, more: { vQueryKey?: string } = {}) =>
  call('/CarCheckCount/GetEvaluateList', { vQueryType, ...more, ...asked(query) });
