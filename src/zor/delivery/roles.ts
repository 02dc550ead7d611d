import { leadsGroupOf } from '../../common/mapped_user';
import { roleOf } from '../user';

/** Whose vehicles are counted: "01" the maker's, "02" an office's, "03" a dealer group's, "04" a dealer's; "" nobody's. */
export interface DeliveryRole {
  vRoleType: '' | '01' | '02' | '03' | '04';
  vRoleID: string;
}

export function deliveryRole(): DeliveryRole {
  const { role, organisation } = roleOf('company', 'sdc', 'dea') ?? {};
  if (!organisation) return { vRoleType: '', vRoleID: '' };
  const { VBLOCID, BUSSINESSID } = organisation;
  if (role !== 'dea') return { vRoleType: role === 'company' ? '01' : '02', vRoleID: BUSSINESSID };
  return leadsGroupOf(organisation) ? { vRoleType: '03', vRoleID: VBLOCID } : { vRoleType: '04', vRoleID: BUSSINESSID };
}

/** What the lists behind a count are opened with. */
export interface ListParams extends DeliveryRole {
  title: string;
  /** The vehicle family; all of them without one. */
  vSeriesCode?: string;
  /** The stage of the delivery. */
  vPointCode: string;
}
