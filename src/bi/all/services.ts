import type { DictEntry } from '../../common/dictionary';
import type { Data, Rows, Told } from '../../common/services';
import type { Plan, Sales } from '../measures';

/** Lists of figures; the fields of their rows differ from list to list. */
type Lists = Partial<Record<string, Record<string, string | number>[]>>;

/**
 * One figure. Which further fields come with it depends on the list. For single companies, sales figures have keys in
 * small letters.
 */
interface StoredFigure {
  VALUE?: number;
  TVALUE?: number;
  TYPE?: string;
  value?: number;
  tvalue?: number;
  NQTY?: number;
  NQTY6?: number;
}
/** The next month's scheduling is in `PLANEXT` for the whole country, and in `PLANext` for a company. */
export type OverviewList =
  | `${Sales}${'Total' | 'Unfilled'}`
  | 'STDNqty6'
  | 'lastMonthAAK'
  | 'INV'
  | `ORD${'' | 'NOT' | 'Day' | 'Month'}`
  | `PLA${'' | 'NEXT' | 'Day' | 'Month' | 'Next'}`;
type StoredOverview = Partial<Record<OverviewList, StoredFigure[]>>;
/**
 * Nationwide lists have a row for heavy and one for light trucks; a company's have one. `INV` has more rows, for the
 * maker's and the dealers' stock.
 */
export type Overview = Told<StoredOverview>;

/** What was sold in a month (`MM`, "yyyyMM") or on a day (`DD`, "yyyyMMdd"). */
interface StoredSold {
  MM?: string;
  DD?: string;
  VALUE: number;
}
/** What is sold, or what is still missing, of the target `tvalue`. */
interface StoredPart {
  name?: string;
  value: number;
  /** The name of the period that the figure covers. */
  type?: string;
  tvalue?: number;
}
/** The same for one product line, `vpx`, of a group. */
interface StoredGroupPart extends StoredPart {
  vgroup: string;
  vpx: string;
}
export type Sold = Told<StoredSold>;
export type Part = Told<StoredPart>;
export type GroupPart = Told<StoredGroupPart>;
type Groups = 'ZZK' | 'QK' | 'LC' | 'BX';
/** The names of these lists say AAK even when they count STD, and Year even when they hold the days of a month. */
type StoredNationSales = Partial<
  Record<`AAKMT${Groups}${'Year' | 'Last'}`, StoredSold[]> &
    Record<'AAKTotal' | 'AAKUnfilled', StoredPart[]> &
    Record<'AAKPXTotal' | 'AAKPXUnfilled', StoredGroupPart[]>
>;
export type NationSales = Told<StoredNationSales>;
type StoredCompanySales = Partial<
  Record<'AAKTrend' | 'AAKLastTrend', StoredSold[]> & Record<'AAKPX' | 'AAKPXW', StoredPart[]>
>;
export type CompanySales = Told<StoredCompanySales>;

/** STD or AAK since January ("YearSTD"), or since the first of the month ("MonthSTD"). */
export type Period = `${'Year' | 'Month'}${Sales}`;
/** A month, "yyyyMM". */
interface OfMonth {
  yDate: string;
}
interface OfCompany extends OfMonth {
  nCompanyType: string;
}
declare module '../../common/services' {
  interface Services {
    /** The sales companies that a user may see. */
    '/SysCommon/GetDictionaryByCodeAndOperaId': (list: { vDict: 'APPCOMPANY' }) => Rows<DictEntry>;
    '/SalQuery/GetAllOverviewData': (asked: {
      vYm: string;
      vQueryType: `${'all' | 'lc'}${'Year' | 'Month'}`;
      vCurDealer: string;
    }) => Data<StoredOverview>;
    '/SalQuery/GetAllAAKDetailData': (asked: { vYm: string; vQueryType: `all${Period}` }) => Data<StoredNationSales>;
    '/SalQuery/GetLcAAKDetailData': (asked: {
      vYm: string;
      vQueryType: `lc${Period}`;
      vCurDealer: string;
    }) => Data<StoredCompanySales>;
    '/SalQuery/GetOrderTableData': (asked: OfMonth) => Data<Lists>;
    '/SalQuery/GetOrderTableDataMonth': (asked: OfMonth) => Data<Lists>;
    '/SalQuery/GetYearRange': (asked: OfMonth) => Data<Lists>;
    '/SalQuery/getLCOrder': (asked: OfCompany) => Data<Lists>;
    '/SalQuery/GetSchedulingDateAndType': (asked: OfMonth & { vType: Plan }) => Data<Lists>;
    '/SalQuery/getLCSchedulingDateAndType': (asked: OfCompany & { vType: Plan }) => Data<Lists>;
    '/SalQuery/GetStockCJTableDataMonth': (asked: OfMonth) => Data<Lists>;
    '/SalQuery/getLCStock': (asked: OfCompany) => Data<Lists>;
  }
}
