import type { Data, Rows, Told } from '../../common/services';
import type { TcoFilter, TcoRecord } from './record';

/** A kind of truck that the analysis knows. */
interface SaleType {
  /** @unconfirmed A kind of truck: its id, code and name go into the customer's record. */
  ID: string;
  /** @unconfirmed The code of a kind of truck. */
  VTCOSALETYPE: string;
  /** @unconfirmed The name of a kind of truck. */
  VTCOSALETYPENAME: string;
}
export type ToldSaleType = Told<SaleType>;
export type ToldRecord = Told<TcoRecord>;

interface Figures {
  NSUMAMT: number;
  NAMT: number;
  /** For each kilometre. */
  NMILEAMT: number;
}
interface CostItem extends Figures {
  VSTATMODE: string;
}
/**
 * What the three kinds of analysis answer, by the row: a month with its cost and income until then, in ten thousand
 * yuan; a group of costs with its items; or income, cost, profit and what the used truck is worth.
 */
interface AnalysisRow extends Partial<CostItem> {
  nyf?: number;
  nljcb?: number;
  nljsr?: number;
  sublist?: CostItem[];
}
export type ToldFigures = Told<Figures>;
export type ToldGroup = Told<AnalysisRow>;

/** Who the user is, which decides whose records he sees. */
export interface Viewer {
  /** "dealer", "sdc" (a business office), "company" (the headquarters), or "" for anybody else. */
  orgtype: string;
  /** The id of his dealer or office. */
  vDealerID: string;
}

declare module '../../common/services' {
  interface Services {
    '/TCO/GetTCOInfoList': (search: TcoFilter & Viewer & { pageNum: number; pageCount: number }) => Rows<TcoRecord>;
    '/TCO/SaveTCOInfo': (record: Viewer & { data: TcoRecord }) => Data<{ ID: string; DTSTAMP: string }>;
    '/TCO/GetTCOSaleTypeList': () => Rows<SaleType>;
    '/TCO/GetTCOInfoAnalysis': (record: {
      data: TcoRecord;
      /** "0": when the truck has paid off; "1": what a kilometre costs; "2": what the truck earns. */
      type: '0' | '1' | '2';
    }) => Rows<AnalysisRow> & { data?: { hj: Figures & { NPERCENT: number } } };
  }
}
