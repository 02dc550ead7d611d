import { GetInstAndDealer } from '../reference';
import { roleOf } from '../user';
import type { Viewer } from './services';

export interface FilterDealer {
  vdealercode?: string;
  vdealername?: string;
}

const orgtypes = { dea: 'dealer', sdc: 'sdc', company: 'company' } as const;
/** Headquarters that also are an office keep the office's id. */
export function viewer(): Viewer {
  const role = roleOf('dea', 'sdc', 'company')?.role as keyof typeof orgtypes | undefined;
  const vDealerID = roleOf('dea', 'sdc')?.organisation.BUSSINESSID ?? '';
  return { orgtype: role ? orgtypes[role] : '', vDealerID };
}

/** The dealers that he can choose from; nothing when they could not be had. */
export async function dealersOf({ orgtype, vDealerID }: Viewer): Promise<FilterDealer[] | undefined> {
  if (orgtype === 'dealer') {
    const { BUSSINESSCODE: vdealercode, BUSSINESSNAME: vdealername } = roleOf('dea')!.organisation;
    return [{ vdealercode, vdealername }];
  }
  if (!orgtype) return [];
  const offices = await GetInstAndDealer(orgtype === 'sdc' ? vDealerID : undefined);
  return offices?.flatMap(({ dealerlist }) => dealerlist ?? []);
}
