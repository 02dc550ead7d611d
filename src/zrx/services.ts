import type { Rows, Told } from '../common/services';

/** The user who asks, under the names that most paths expect. */
export interface Operator {
  N_OPERATORID?: string;
  N_COMPANYID?: string;
}
/** The fields of every record that waits for an approval, whatever a dealer asks for. */
export interface Requested {
  /** @unconfirmed In a list: the id by which a row is opened. The details are sure to have it. */
  ID: string;
  /** Changes with every change of the record. Most decisions send it back: the service refuses outdated ones. */
  DTSTAMP: string;
  VFINISHSTATE: string;
  /** @unconfirmed The number of what is asked for. */
  VBILLNO: string;
  /** @unconfirmed Who asks. */
  VDEALERNAME: string;
  /** @unconfirmed Who filled it in. */
  VCREATENAME: string;
  /** @unconfirmed Since when the record waits. */
  DCREATE: string;
  /** @unconfirmed Why it is asked for. */
  VREMARK: string;
  /** @unconfirmed For which vehicle. */
  VPRODNAME: string;
}
export type Asked = Told<Requested>;

/** The organisation that the user works for. */
interface RankedOrganisation {
  USERFLAG: string;
  ORGID: string;
  NPARENTINSTID: string;
}
export type Organisation = Told<RankedOrganisation>;

declare module '../common/services' {
  interface Services {
    /** How many documents wait behind each of the module's menu items. */
    '/ZRXService/GetMenuTipByTransCode': (menu: {
      V_OPERATORID?: string;
      V_COMPANYID?: string;
      /** The code of one item; empty for all of them. */
      vTransCode: string;
    }) => Rows<{ transcode: string; tip: number }>;
    '/ZRXService/getOrgInfos': (user: Operator) => Rows<RankedOrganisation>;
    /** The rank of the month, then that of the year. */
    '/ZRXService/getCountryRanking': (organisation: Operator & { N_DEALERID?: string }) => Rows<{ N1: number }>;
  }
}
