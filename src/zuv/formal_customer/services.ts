import type { Rows, Told } from '../../common/services';

interface StoredCustomer {
  vCusName: string;
  /** "1": a man; "0": a woman. */
  vSex: string;
  vMobile: string;
  vWorkCompany: string;
  /** His walk-in, and his record as a formal customer. */
  vid01: string;
  vid03: string;
  /** Not empty: he has opportunities. */
  isHaveTrack: string;
  /** Not empty: the button 详情 doesn't look faint, even if he has no opportunities. */
  buttonFlag: string;
  dTstamp: string;
}
export type CustomerRow = Told<StoredCustomer>;

interface StoredDealing {
  title: string;
  needDate: string;
}
export type Dealing = Told<StoredDealing>;

declare module '../../common/services' {
  interface Services {
    '/FormalCustomer/GetFormalCustomerList': (search: {
      vSelect: string;
      rows: number;
      page: number;
    }) => Rows<StoredCustomer>;
    /** His opportunities. */
    '/FormalCustomer/GetBusinessMessage': (customer: {
      telephone: string;
    }) => Rows<{ iD: string; VBusinessDealRate: string; nFormalCusID: string }>;
    '/FormalCustomer/GetFormalCustomerWork': (customer: { telephone: string; cusId: string }) => Rows<StoredDealing>;
  }
}
