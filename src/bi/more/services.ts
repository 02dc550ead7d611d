import type { Data, Rows, Told } from '../../common/services';
import type { Place, RankingSearch } from '../top100/services';

/** Vehicles shipped in a month, by the stage of their way: its first, its second, and both. */
type ShippedVehicles = Record<`${'NNORMAL' | 'NDELAY' | 'NONTHEWAY' | 'NRATE'}${'1' | '2' | 'HJ'}`, number>;
export type Deliveries = Told<ShippedVehicles>;

/** What a department has solved of a month's marketing issues. */
interface DepartmentIssues {
  NDUTYDEPT: string;
  VDUTYDEPTNAME: string;
  NFINISH: number;
  NNOTFINISH: number;
  NCOUNT: number;
  /** In percent. */
  NRATE: number;
}
export type Issues = Told<DepartmentIssues>;
interface UnsolvedIssue {
  TEXT: string;
  VDEALERNAME: string;
  VCREATENAME: string;
  VDESC: string;
  DCREATE: string;
}

/** What an office should sell in a month, and what it expects to sell. */
interface OfficeEstimate {
  VORGTEXT: string;
  MB: number;
  YUJI: number;
}
export type Estimate = Told<OfficeEstimate>;
/** The target of an office or a dealer, and three estimates. Which figures an estimate has depends on the list. */
interface EstimateRow {
  NORGID?: string;
  VORGTEXT?: string;
  VDEALERTEXT?: string;
  [figure: string]: number | string | undefined;
}

/** Average days of review, and the rank that they give. */
interface ReviewRank {
  CURRRANKING: number;
  VPXTE?: string;
  VORGTEXT?: string;
  CURRAVETIME: number;
  PREAVETIME: number;
  /** How many places up; below 0, down. */
  CHANGE: number;
  CHANGE_ABS: number;
}
export type Ranked = Told<ReviewRank>;
interface Reviews {
  /** Stage by stage. */
  dataList1: { THISMONTH: number; LASTMONTH: number }[];
  /** The whole country's average, and by how many percent it has changed since last month. */
  dataList2: { THISMONTHSUM: number; HB: number }[];
  /** The product lines, and then the business offices. */
  dataList3: ReviewRank[];
  dataList4: ReviewRank[];
}
export type Monitored = Told<Reviews>;

type Months = { THISCOUNT: number }[];
/** For how many days vehicles stand in stock. */
interface DaysInStock {
  /** The whole country, and then each product line: QY, ZH, ZX and ZY. */
  dataList1: Months;
  dataList2: Months;
  dataList3: Months;
  dataList4: Months;
  dataList5: Months;
  dataList6: { VORGANNAME: string; QG: number; QY: number; ZH: number; ZX: number; ZY: number }[];
  /** Which way a column sorts first; "VDEFAULT" stands for all others. */
  sortRuleList: { VKEY: string; VSORT: string }[];
}
export type Utilization = Told<DaysInStock>;

interface EstimateSearch extends RankingSearch {
  sdcID: string | 0;
  varea: string;
}
type Estimates = Data<{ TopData: EstimateRow[]; totalRecords: EstimateRow[] }>;

declare module '../../common/services' {
  interface Services {
    '/SalQuery/GetMoreMessage': (asked: {
      vYm: string;
      flag: 0;
    }) => Data<{ prodelivery: ShippedVehicles[]; marketprot: DepartmentIssues[] }>;
    '/SalQuery/GetUnresolvePro': (asked: {
      vYm: string;
      flag: 1;
      dutydept?: string;
      curPage: number;
      pageSize: number;
    }) => Data<{ unresolvepro: UnsolvedIssue[] }>;
    '/SalQuery/GetFinAreaList': () => Rows<Place>;
    '/SalQuery/GetSalesEchartSTD': (asked: { vYm: string; varea?: string }) => Rows<OfficeEstimate>;
    '/SalQuery/GetSalesEchartAAK': (asked: { vYm: string; varea?: string }) => Rows<OfficeEstimate>;
    '/SalQuery/GetSalesListSTD': (asked: EstimateSearch) => Estimates;
    '/SalQuery/GetSalesListAAK': (asked: EstimateSearch) => Estimates;
    '/SalQuery/GetMonitorData': (asked: { vYm: string }) => Data<Reviews>;
    '/SalQuery/GetINVUseRate': (asked: { vYm: string; type: string }) => Data<DaysInStock>;
  }
}
