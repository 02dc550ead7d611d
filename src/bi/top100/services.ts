import type { Data, Rows, Told } from '../../common/services';

/** One page of a ranking. The second of the `totalRecords` is the column by which it was sorted, the third the way. */
type Ranking = Data<{ TopData: Record<string, number | string>[]; totalRecords: { VVALUE: string }[] }>;
export interface RankingSearch {
  curPage: number;
  pageSize: number;
  vYm: string;
  /** What the rows stand for, by the service's code. */
  type: string;
  vsearchetext: string;
  /** The column to sort by, and "1" for rising, "2" for falling. */
  orderdata: string;
  ordertype: string;
}

interface DealerChoice {
  text: string;
  data_options: string;
}
type GroupDealers = Data<{ DEALERS: DealerChoice[] }>;
interface OfGroup {
  ncompanyid?: string;
  ngroupid?: string;
  /** "1": the list also has the group itself. */
  nflag: '0' | '1';
}
type OwnDealer = Data<{
  /** His product lines. */
  VPX: object[];
  DEALER: { NORGID: string; VORGCODE: string; VORGNAME: string }[];
}>;

/** Ranks within the country, and with a 2 within the area. */
type Ranks = Record<
  'NSTDRANKING' | 'NSTDRANCHANGED' | 'NSTDDEVOTED' | 'NSTDRANKING2' | 'NSTDRANCHANGED2' | 'NSTDDEVOTED2',
  number
>;
interface StockOfBands {
  /** The total, and for how many months it lasts. */
  stock: { value: number }[];
  echart: { name: string; value: number }[];
}
/** What the service knows of a dealer, or of a group of dealers, which has no rank. */
interface DealerFigures {
  /** STD of the month, the quarter and the year, each with the earlier count that it is compared with. */
  dataList1: Record<'NQTY1' | 'NLASTQTY0' | 'NQTY2' | 'NLASTQTY2' | 'NQTY3' | 'NLASTQTY3', number>[];
  /** Their targets. */
  dataList2: Record<'NQTY_M' | 'NQTY_Q' | 'NQTY_Y', number>[];
  /** AAK of the month, its target, that of the month before, the year and the year before. */
  dataList3: Record<'NQTY' | 'NTASK' | 'NLASTTY' | 'NALLQTY' | 'NLASTALLQTY', number>[];
  /** The year's orders. */
  dataList4: { NQTY_Y: number }[];
  /** The maker's stock, in time and overdue, and what was bought, by age. */
  dataList5: Record<'NOTHERQTY' | 'NOTHERQTY0' | 'NOTHERQTY1' | 'NOTHERQTY2' | 'NOTHERQTY3', number>[];
  /** Ranks of the month. */
  dataList6?: Ranks[];
  /** The orders of twelve months. */
  dataList7: { THISMONTH: number; THISCOUNT: number }[];
  /** Ranks of the year. */
  dataList8?: Ranks[];
  /** At conversion works, and on the way: only for dealers. */
  wg_stock_echart?: StockOfBands;
  zt_stock_echart?: StockOfBands;
}
export type Overview = Told<DealerFigures>;
/** A dealer as the maker's staff see him, as he sees himself, and a group of dealers. */
export type OverviewPath =
  '/SalQuery/GetTopDLRDetailN' | '/SalQuery/GetTopDLRDetailNDMS' | '/SalQuery/GetQueryDlrDetailGNdms';

interface RankedDealer {
  VDEALERTEXT: string;
  NUM: number;
  RANKING: number;
  RANCHANGED: number;
  /** The part of all sales, as it is shown: "1.5%". */
  DEVOTED: string;
  /** Has a minus when that part has shrunk. */
  DEVCHANGED: string;
}

interface RanksQuestion {
  vYm: string;
  ncompanyid?: string;
  nopratorid?: string;
  ndealerid: string;
  vpxtype: 'ALL';
  varea: string;
  /** "M": ranks of the month; "Y": of the year. */
  vymtype: string;
  vcurPage: 1;
  vpageSize: number;
}

/** A business office, or a part of the country. */
export interface Place {
  ID: string;
  NAME: string;
}

declare module '../../common/services' {
  interface Services {
    '/SalQuery/GetTopPXType': () => Rows<{ CODE: string; VALUE: string }>;
    '/SalQuery/GetTopPXDataN': (asked: RankingSearch & { vrequire: string; pxtype: string; VAREA: string }) => Ranking;
    '/SalQuery/GetTopData': (asked: RankingSearch & { vrequire: string }) => Ranking;
    '/SalQuery/GetFinStatsData': (asked: RankingSearch & { sdcID: string; areaID: string }) => Ranking;
    '/SalQuery/GetFinSDCList': () => Rows<Place>;

    '/SalQuery/GetTopPXTypeDMSN': (asked: { nopratorid?: string; ndealerid: 0; ncompanyid?: string }) => OwnDealer;
    '/SalQuery/GetDealerListByGroupIDDMS': (asked: OfGroup) => GroupDealers;
    '/SalQuery/GetDealerIDListByGroupIDDMS': (asked: OfGroup) => GroupDealers;
    '/SalQuery/GetTopDLRDetailN': (asked: {
      dealercode?: string;
      vYm: string;
      vpxtype: string;
      varea: string;
    }) => Data<DealerFigures>;
    '/SalQuery/GetTopDLRDetailNDMS': (asked: {
      dealercode?: string;
      vYm: string;
      ncompanyid?: string;
    }) => Data<DealerFigures>;
    '/SalQuery/GetQueryDlrDetailGNdms': (asked: {
      ncompanyid?: string;
      ngroupid?: string;
      vYm: string;
    }) => Data<DealerFigures>;
    '/SalQuery/GetTopMonthYearZUV': (asked: RanksQuestion) => Data<{ STD: RankedDealer[]; AAK: RankedDealer[] }>;
  }
}
