import type { Rows, Told } from '../../common/services';

/** What a business office, or one of its dealers, has been granted. */
interface Rebate {
  /** @unconfirmed An office's id, with which its dealers are asked for. */
  NORGID: string;
  /** @unconfirmed 1: the office's dealers can be seen. */
  NCLICKFLAG?: number;
  /** @unconfirmed The office or dealer. */
  VNAME: string;
  /** @unconfirmed What is due, what was used and what is left: the columns N2 to N4. */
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
  /** @unconfirmed The day of a payment, its kind, what came in and went out, and what was left: all names of this record. */
  DPAY: string;
  VTYPE: string;
  NIN: number;
  NOUT: number;
  NBALANCE: number;
}
export type PaymentRow = Told<Payment>;

declare module '../../common/services' {
  interface Services {
    /** `vSearchType` "1": all offices; "2": the dealers of one office. */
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
