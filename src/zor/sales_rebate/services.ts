import type { Rows, Told } from '../../common/services';

/** What a business office, or one of its dealers, has been granted. */
interface Rebate {
  /** An office's id; 1: its dealers can be seen. */
  NORGID: string;
  NCLICKFLAG?: number;
  VNAME: string;
  N2: number;
  N3: number;
  N4: number;
}
export type RebateRow = Told<Rebate>;

/** A dealer's account in a month. */
interface Account {
  N1: number;
  N2: number;
  N3: number;
  N4: number;
  N7: number;
}
export type ToldAccount = Told<Account>;
interface Payment {
  DPAY: string;
  VTYPE: string;
  /** Granted, or used. */
  NIN: number;
  NOUT: number;
  NBALANCE: number;
}
export type PaymentRow = Told<Payment>;

declare module '../../common/services' {
  interface Services {
    /** "1": office by office; "2": the dealers of one. */
    '/SalesRebate/GetMfrsSalesRebateList': (search: {
      vYM: string;
      vSearchType: '1' | '2';
      vBusinessID?: string;
    }) => Rows<Rebate>;
    '/SalesRebate/GetDelaerSalesRebateInfo': (dealer: {
      vYM: string;
      vZorDealerID: string;
    }) => Rows<Account> & { datalist1: Payment[] };
  }
}
