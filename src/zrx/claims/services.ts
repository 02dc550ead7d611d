import type { Data, Done, Rows, Told } from '../../common/services';
import type { Requested } from '../services';
import type { requestOf } from './filter';
import type { Deal } from './rules';

type Level = 1 | 2 | 3 | 4 | 5;
/** Who has decided each level: his id, his name, and when. */
type Decided = { [L in Level as `NADT${L}` | `VADT${L}NAME` | `DADT${L}`]?: string };
interface StoredClaim extends Requested, Decided {
  /** @unconfirmed How far the claim has come, in words. */
  VFINISHSTATENAME: string;
  /** @unconfirmed Its kind. */
  VMAJORNAME: string;
  /** @unconfirmed What has failed. */
  VFAULTDESC: string;
  /** The estimated amount, in yuan. */
  NESTIMATEAMT: number;
  /** The amount that is asked for, in yuan. */
  NVALUE: number;
  /** @unconfirmed The vehicle. */
  VVIN: string;
  /** @unconfirmed How far it has run. */
  NMILEAGE: number;
  DPROD: string;
  DSALE: string;
  /** When the vehicle failed: in a major claim, and in a goodwill claim. */
  DFAULTTIME?: string;
  DFAULT?: string;
  /** Who has refused the claim or sent it back. */
  NADTPSN?: string;
}
export type Claim = Told<StoredClaim>;

interface Asker {
  V_COMPANYID?: string;
  V_OPERATORID?: string;
}
/** The claims that the service picks for the user, his lowest level, and all levels that he holds. */
type Proposed = (asker: Asker) => Data<{ vlevel: string }> & Rows<StoredClaim> & { datalist1: { VLEVEL: string }[] };
type Filtered = (search: Asker & ReturnType<typeof requestOf>) => Rows<StoredClaim>;
type Detail = (claim: { V_COMPANYID?: string; V_ID: string }) => Rows<StoredClaim>;
type Decision = (decision: {
  P_NBILLID?: string;
  P_VDEAL: Deal;
  /** 1: the latest decision is taken back. */
  P_FX: 0 | 1;
  P_NREPLYAMT: string;
  P_VREMARK: string;
  P_TSTAMP_IN: string;
  P_NCO?: string;
  P_NOPRT: string;
}) => Done;

declare module '../../common/services' {
  interface Services {
    '/ZRXService/getDefaultMajorClaims': Proposed;
    '/ZRXService/getMajorClaims': Filtered;
    '/ZRXService/getMajorClaimsById': Detail;
    '/ZRXService/updMajorClaims': Decision;

    '/ZRXService/getDefaultGoodwillClaims': Proposed;
    '/ZRXService/getGoodwillClaims': Filtered;
    '/ZRXService/getGoodwillClaimsById': Detail;
    '/ZRXService/updGoodwillClaims': Decision;
  }
}
