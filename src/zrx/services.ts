import type { Rows, Told } from '../common/services';

/** Who asks, as most paths want him named. */
export interface Operator {
  N_OPERATORID?: string;
  N_COMPANYID?: string;
}
/** What the service tells of everything that is asked for. */
export interface Requested {
  /** @unconfirmed By which a row of a list is opened; the details have it. */
  ID: string;
  /** Another one after every change: by it the service knows whether a decision is about what was seen. */
  DTSTAMP: string;
  VFINISHSTATE: string;
  /** @unconfirmed The number of what is asked for. */
  VBILLNO: string;
  /** @unconfirmed Who asks. */
  VDEALERNAME: string;
  /** @unconfirmed Who filled it in. */
  VCREATENAME: string;
  /** @unconfirmed When; since then it waits. */
  DCREATE: string;
  /** @unconfirmed Why it is asked for. */
  VREMARK: string;
  /** @unconfirmed For which vehicle. */
  VPRODNAME: string;
}
export type Asked = Told<Requested>;

/** Where the user works. */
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
      vTransCode: string;
    }) => Rows<{ transcode: string; tip: number }>;
    '/ZRXService/getOrgInfos': (user: Operator) => Rows<RankedOrganisation>;
    /** The rank of the month, then that of the year. */
    '/ZRXService/getCountryRanking': (organisation: Operator & { N_DEALERID?: string }) => Rows<{ N1: number }>;
  }
}
