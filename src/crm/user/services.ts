import type { Done, Told } from '../../common/services';
import type { Many } from '../service';

interface StoredApplication {
  ID: string;
  vDlr: string;
  vDlrName: string;
  /** "01": a new user; "02": a phone to unbind. */
  vAppType: string;
  vAppTypeName: string;
  vAppTime: string;
  vUserName: string;
  vRoleName: string;
}
export type Application = Told<StoredApplication>;

declare module '../../common/services' {
  interface Services {
    '/BillTest/GetNewUserApp': () => Many<StoredApplication>;
    /** `vDealFlag` "1": approved, "2": refused. */
    '/BillTest/DealNewUserApp': (decision: { NAppID: string; vDealFlag: '1' | '2'; vAppType: string }) => Done;
  }
}
