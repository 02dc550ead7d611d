import { GetInstAndDealer } from '../reference';
import { type Role, roleOf } from '../user';
import type { Viewer } from './services';

export interface FilterDealer {
  vdealercode?: string;
  vdealername?: string;
}

const orgtypes: Partial<Record<Role, string>> = { dea: 'dealer', sdc: 'sdc', company: 'company' };
/** A user of the headquarters who also belongs to an office is sent with the office's id. */
export function viewer(): Viewer {
  const role = roleOf('dea', 'sdc', 'company')?.role;
  const vDealerID = roleOf('dea', 'sdc')?.organisation.BUSSINESSID ?? '';
  return { orgtype: (role && orgtypes[role]) ?? '', vDealerID };
}

/** The dealers that the user can choose from; undefined when they could not be read. */
export async function dealersOf({ orgtype, vDealerID }: Viewer): Promise<FilterDealer[] | undefined> {
  if (orgtype === 'dealer') {
    const { BUSSINESSCODE: vdealercode, BUSSINESSNAME: vdealername } = roleOf('dea')!.organisation;
    return [{ vdealercode, vdealername }];
  }
  if (!orgtype) return [];
  const offices = await GetInstAndDealer(orgtype === 'sdc' ? vDealerID : undefined);
  return offices?.flatMap(({ dealerlist }) => dealerlist ?? []);
}
