import type { Data, Rows, Told } from '../../common/services';
import type { Measure, Plan, Sales } from '../measures';

export type Code = string | number;

/** A figure with its name; what further figures are depends on the list. */
interface Named {
  name?: string;
  value: number;
  value2?: number;
  value3?: number;
  /** Of a ring, the period that its tip names; of a bar with two parts, the name of `value2`. */
  type?: string;
  /** What stands in a ring's middle. */
  title?: string;
}
type Block = Partial<Record<'current_day' | 'current_month' | 'echart' | 'stock', Named[]>>;
/** The front page of a product line, block by block. The stocks `wg` and `zt` are for dealers only. */
type LineFigures = Partial<
  Record<
    | `${Sales}_Echart`
    | `${'all_factory' | 'all_saled' | 'order' | 'scheduling'}_echart`
    | `${'factory' | 'saled' | 'wg' | 'zt'}_stock_echart`,
    Block
  >
>;
export type HomeData = Told<LineFigures>;

interface Entry {
  data_options: string;
  text: string;
}
/** Which product lines, sales companies and areas a user may look at. */
interface Rights {
  /** The product lines: `TYPE` is the name, such as 牵引, and `VALUE2` the code, such as QY. */
  VPX: { NAME: string; VALUE: string; TYPE: string; VALUE2: string }[];
  /** The companies. Dealers get them with keys in small letters. */
  VCOMPANYFLAG: Partial<Entry & { DATA_OPTIONS: string; TEXT: string }>[];
  VAREA: Entry[];
}
export type Environment = Told<Rights>;

/** What lies behind the front page. Each measure has blocks of its own, and so have its key models. */
type Details = MeasureBlocks & Partial<Record<`${Exclude<Measure, 'INV'>}_TOP`, StoredModels> & { PX_ENV: Rights }>;
type MeasureBlocks = Partial<Record<MeasureBlock, Partial<Record<MeasureList, Named[]>>>>;
export type Blocks = Told<MeasureBlocks>;
/** Sales and orders spell them with `Echart`, stock and scheduling with `echart`. */
type MeasureBlock =
  `${'Year' | 'Day_Week' | 'Day_Month' | 'Month'}_${'Echart' | 'echart'}` | 'Year_echart_entrust' | 'Day_echart';
type MeasureList = 'current_year' | 'echart' | 'CUR' | 'factory_stock' | 'saled_stock' | 'count_stock';
interface StoredModels {
  DAYMONTHYEAR_ECHART: { name: string; day: number; month: number; year: number }[];
  /** Of sales counts: this month's count, and what it should be. @outside The spelling. */
  VALUE_NTASK_ECHAET?: {
    name: string;
    value: number;
    ntask: number;
    /** In percent: of all sales, of the target, against the month before. */
    nPropSaled: number;
    ncompleted: number;
    nhb: number;
  }[];
}
export type Models = Told<StoredModels>;
/** The stock of the key models: the maker's own, what dealers have bought, and both. */
type StockOfModels = Record<'companyStock' | 'buyoutStock' | 'totalStock', Record<string, string | number>[]>;

/** Whose figures a dealer-side user asks for: those of one or two companies, or of his group. */
interface Whose {
  ndealerid?: Code;
  zy_ndealerid?: Code;
  ngdealerid?: Code;
}
interface HomeByDealer extends Whose {
  /** @outside All other questions spell it `nopratorid`. */
  noperatorid?: string;
  vYmd: string;
  vpx: string;
  vcompanyid?: Code;
}
interface ByMaker {
  vQueryType: string;
  vYmd: string;
  ncompanyflage: Code;
  vpx: string;
  vtype: string;
  /** Scheduling only; key models call it by the second name. */
  vPlaType?: Plan;
  vplatype?: Plan;
}
interface ByDealer extends Whose {
  vQueryType: string;
  vYmd: string;
  nopratorid?: string;
  vpx: string;
  vPlaType?: Plan;
  vcompanyid?: Code;
}
interface ModelsByDealer extends Whose {
  vYmd: string;
  nopratorid?: string;
  pxType: string;
  vcompanyid?: Code;
}
/** Scheduling has a path of its own, `AndPlaType`, and so have its key models, `N`. */
type MakerPath = `/SalQuery/GetDETAILDataByQueryType${'' | 'AndPlaType' | 'N'}`;
type DealerPath = `/SalQuery/GetDETAILDataBy${'QueryType' | 'GroupId'}${'' | 'AndPlaType'}ZUV_ZY`;
export type DetailsPath = MakerPath | DealerPath;
type DealerStockPath = `/SalQuery/Get${'' | '_Group_'}DetailStockTopDataDMSN`;
export type StockPath = '/SalQuery/GetDetailStockTopData' | DealerStockPath;
export type HomePath = `/SalQuery/GetHomeData${'' | '_WG_ZT_NDMS' | '_WG_ZT_Group_NDMS'}`;
export type RightsPath = '/SalQuery/GetDETAILDataByQueryType' | `/SalQuery/Get${'' | 'Group'}DETAILDataByQueryTypeZUV`;
interface RightsQuestion {
  vQueryType: 'NENV';
  vYmd: string;
  nopratorid?: string;
  ndealerid?: Code;
  vpx: 'QY';
  vcompanyid?: Code;
}
interface OfficesQuestion {
  vYm: string;
  vQueryType: string;
  areaType: string;
  pxType: string;
  pageCount: 10;
}

declare module '../../common/services' {
  interface Services
    extends Record<MakerPath, (asked: ByMaker) => Data<Details>>,
      Record<DealerPath, (asked: ByDealer) => Data<Details>>,
      Record<DealerStockPath, (asked: ModelsByDealer) => Data<StockOfModels>> {
    '/SalQuery/GetDetailStockTopData': (asked: {
      vYm: string;
      areaType: string;
      pxType: string;
    }) => Data<StockOfModels>;
    '/SalQuery/GetDETAILDataByQueryTypeZUV': (asked: RightsQuestion) => Data<{ PX_ENV: Rights }>;
    '/SalQuery/GetGroupDETAILDataByQueryTypeZUV': (asked: RightsQuestion) => Data<{ PX_ENV: Rights }>;
    '/SalQuery/GetHomeData': (asked: {
      vYmd: string;
      ncompanyflage: Code;
      vpx: string;
      vtype: string;
    }) => Data<LineFigures>;
    '/SalQuery/GetHomeData_WG_ZT_NDMS': (asked: HomeByDealer) => Data<LineFigures>;
    '/SalQuery/GetHomeData_WG_ZT_Group_NDMS': (asked: HomeByDealer) => Data<LineFigures>;
    '/SalQuery/GetSDCDetailAreaData': (
      asked: OfficesQuestion & { pageNum: 1 },
    ) => Rows<Record<string, string | number>>;
    '/SalQuery/GetSDCDetailAreaDataN': (
      asked: OfficesQuestion & { 'pageNum ': 1; vplatype: Plan },
    ) => Rows<Record<string, string | number>>;
  }
}
