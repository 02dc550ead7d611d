import type { Data, Rows, Told } from '../../common/services';
import type { Plan } from '../measures';

/** A figure with its name; what further figures are depends on the list. */
interface Named {
  name: string;
  value: number;
  value2?: number;
  value3?: number;
  /** What its tip, and the ring's middle, say. */
  type?: string;
  title?: string;
}
type Block = Partial<Record<'current_day' | 'current_month' | 'echart' | 'stock', Named[]>>;
/** The front page of a product line, block by block. The last two are for dealers only. */
type LineFigures = Partial<
  Record<
    | `${'STD' | 'AAK'}_Echart`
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
  VPX: { NAME: string; VALUE: string; TYPE: string; VALUE2: string }[];
  /** Dealers get them with keys in small letters. */
  VCOMPANYFLAG: Partial<Entry & { DATA_OPTIONS: string; TEXT: string }>[];
  VAREA: Entry[];
}
export type Environment = Told<Rights>;

interface ForDealers {
  noperatorid?: string;
  ndealerid?: string | 0;
  zy_ndealerid?: string | 0;
  ngdealerid?: string | 0;
  vYmd: string;
  vpx: string;
  vcompanyid: string;
}
interface RightsQuestion {
  vQueryType: 'NENV';
  vYmd: string;
  nopratorid?: string;
  ndealerid: string | 0;
  vpx: 'QY';
  vcompanyid: string;
}
interface OfficesQuestion {
  vYm: string;
  vQueryType: string;
  areaType: string;
  pxType: string;
  pageCount: 10;
}

declare module '../../common/services' {
  interface Services {
    '/SalQuery/GetDETAILDataByQueryTypeZUV': (asked: RightsQuestion) => Data<{ PX_ENV: Rights }>;
    '/SalQuery/GetGroupDETAILDataByQueryTypeZUV': (asked: RightsQuestion) => Data<{ PX_ENV: Rights }>;
    '/SalQuery/GetHomeData': (asked: {
      vYmd: string;
      ncompanyflage: string | 0;
      vpx: string;
      vtype: string;
    }) => Data<LineFigures>;
    '/SalQuery/GetHomeData_WG_ZT_NDMS': (asked: ForDealers) => Data<LineFigures>;
    '/SalQuery/GetHomeData_WG_ZT_Group_NDMS': (asked: ForDealers) => Data<LineFigures>;
    '/SalQuery/GetSDCDetailAreaData': (
      asked: OfficesQuestion & { pageNum: 1 },
    ) => Rows<Record<string, string | number>>;
    '/SalQuery/GetSDCDetailAreaDataN': (
      asked: OfficesQuestion & { 'pageNum ': 1; vplatype: Plan },
    ) => Rows<Record<string, string | number>>;
  }
}
