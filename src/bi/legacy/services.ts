import type { Data, Told } from '../../common/services';

/** A plant's totals, or the figures of one series or model. */
type StoredRow = Record<string, string | number>;
export type Row = Told<StoredRow>;
interface StoredPlant {
  /** One row: the totals. */
  MBI_SalesOverview: StoredRow[];
  /** By series: sales, stock, scheduling. */
  MBI_StdAaKOverview: StoredRow[];
  MBI_Inventory: StoredRow[];
  MBI_ProductionPlan: StoredRow[];
  /** By model. */
  MBI_StdAaKDetail: StoredRow[];
}
export type Plant = Told<StoredPlant>;

/** A plant on one day, "yyyyMMdd". */
interface OfPlant {
  location: string;
  day: string;
}
interface OfModel {
  day: string;
  model: string;
  modelname: string;
  modeltype: string;
  datatype: string;
  viewtype: '省' | '经销商';
}
type TopTen = Data<{ MBI_StdAaKProvinceOrDealerTop: StoredRow[] }>;

declare module '../../common/services' {
  interface Services {
    '/Service/GetMainPageData': (asked: OfPlant) => Data<StoredPlant>;
    '/Service/GetNewProductData': (asked: OfPlant) => Data<Pick<StoredPlant, 'MBI_StdAaKDetail'>>;
    '/Service/GetTopTenData': (asked: OfModel & { location: string }) => TopTen;
    '/Service/GetTopTenDataForNewProduct': (asked: OfModel) => TopTen;
  }
}
