import type { Data, Rows, Told } from '../../common/services';
import type { Measure, Plan, Sales } from '../measures';

/** A region, or a sales company. */
interface StoredPart {
  VDICTCHILD: string;
  VDICTCHILDNAME: string;
}
export type Part = Told<StoredPart>;
interface StoredOffice {
  ID: string;
  VLONGTEXT: string;
}
export type Office = Told<StoredOffice>;
/** A zone's sales and targets. */
interface StoredZone extends Record<string, string | number> {
  NWARCODE: string;
  VWARNAME: string;
}
export type Zone = Told<StoredZone>;

interface StoredFigure {
  VALUE?: number;
  /** The target; only sales have one. */
  TVALUE?: number;
  /** Factory stock: in time, and overdue. */
  NOTHERQTY?: number;
  NOTHERQTY0?: number;
  /** Bought-out stock: up to three months old, up to six, older. */
  NOTHERQTY1?: number;
  NOTHERQTY2?: number;
  NOTHERQTY3?: number;
}
type YearList = `${Sales}${'Total' | 'Unfilled'}` | 'ORDDataList' | 'PLADataList';
type MonthList =
  // Sold since the first of the month, still missing to the target, and sold today.
  | `${Sales}${'' | 'W' | 'TODAY'}`
  // Ordered or scheduled: today, this month, and for the next month.
  | `ORD${'DR' | 'DY'}`
  | `PLA${'DR' | 'DY' | 'CY'}`
  // When the month began, the bought-out stock and the factory's; and what is scheduled for the month.
  | 'QCMDKC'
  | 'QCCJKC'
  | 'PLABY'
  // The factory's stock, the bought-out stock, and last month's AAK, which tells how long they last.
  | 'CJKC'
  | 'MDKC'
  | 'AAKLASTM';
export type OverviewList = YearList | MonthList;
/** The figures of one region, zone, company or office, in lists of one row. */
type StoredOverview = Partial<Record<OverviewList, StoredFigure[]>>;
export type Overview = Told<StoredOverview>;

/** Lists of figures for each measure; the fields of their rows differ from list to list. */
type Details = Record<`${Measure}_Date`, Partial<Record<string, Record<string, string | number>[]>>>;

export interface OverviewQuestion {
  /** "yyyyMM" */
  vYm: string;
  vQueryType: 'year' | 'month';
  vOrgid: string;
}
export interface DetailsQuestion {
  yDate: string;
  vPlaType: Plan;
}
export interface DealersQuestion {
  nPage: number;
  nSize: number;
  vYm: string;
  vQueryType: Measure;
  vOrgid?: string;
  vAreaCode: string;
  vCumName: string;
  vOrder: string;
  vplatype: Plan;
}
/**
 * A row for each dealer with his figures of one measure. `sortRuleList` names the column by which the rows are sorted,
 * then the direction.
 */
type Dealers = Data<{ sortRuleList: { VVALUE: string }[] }> & Rows<Record<string, string | number>>;
export type DealersReply = Told<Dealers>;

declare module '../../common/services' {
  interface Services {
    '/SysCommon/GetAreaDealerName': () => Rows<StoredPart>;
    '/SysCommon/GetAreaBusiOffice': () => Data<{ eastOffice: StoredOffice[]; westOffice: StoredOffice[] }>;
    '/SalQuery/GetAreaHomeData': (asked: OverviewQuestion & { vAreaCode: string }) => Data<StoredOverview>;
    '/SalQuery/getAreaAllDateAndType': (
      asked: DetailsQuestion & { norgid?: string; areaType: string },
    ) => Data<Details>;
    '/SalQuery/GetAreaDealerDetailN': (asked: DealersQuestion) => Dealers;

    '/SalQuery/GetEightTopData': (asked: { vYm: string; ncompanyid: string }) => Data<{
      TopData: StoredZone[];
    }>;
    '/SalQuery/GetEightTopList': (asked: {
      nwarcode: string;
      ncompanyid: string;
    }) => Data<{ CompanyData: StoredPart[]; OrgData: StoredOffice[] }>;
    '/SalQuery/GetEightHomeData': (
      asked: OverviewQuestion & { nwarcode: string; ncompanyid: string },
    ) => Data<StoredOverview>;
    '/SalQuery/getEightAllDateAndType': (
      asked: DetailsQuestion & { vorgid?: string; nWarCode: string; nCompanyId: string },
    ) => Data<Details>;
    '/SalQuery/GetEightDealerDetail': (asked: DealersQuestion & { vWarCode?: string; nCompanyId?: string }) => Dealers;
  }
}
