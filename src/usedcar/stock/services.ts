import type { Data, Rows, Told } from '../../common/services';

interface Stocked {
  VASSEBILLNO: string;
  PICID: string;
  CREATEON: string;
  UPDATEON: string;
  OCARTYPENAME: string;
  DFIRSTREG: string;
  NCHARAMILE: number;
  VVIN: string;
  VSTOCKSTATE: string;
  /** "1": made ready for sale. */
  ZBSIGN: string;
  /** "1": given in exchange for a new one. */
  ZHSIGN: string;
  /** When it was bought. */
  DINWH: string;
  VLICENSETAG: string;
}
export type StockRow = Told<Stocked>;

interface StockedTruck {
  OCARTYPENAME: string;
  OBRANDNAME: string;
  NCHARAMILE: number;
  VLICENSETAG: string;
  VVIN: string;
  VENGINENO: string;
  NTRANNUM: string;
  OCAGENAME: string;
  OSOUPCODE: string;
  COLORNAME: string;
  FDJNAME: string;
  BSXNAME: string;
  TRANSMISSIONNAME: string;
  HQXHNAME: string;
  MODELSB: string;
  PFBZNAME: string;
  RYLXNAME: string;
  DBUY: string;
  DFIRSTREG: string;
  DCUSOWN: string;
  VASSEBILLNO: string;
  NPAYTRUE: number;
  NPRESALPRICE: number;
  VCUSNAME: string;
  CUSCLASSNAME: string;
  ZJLXNAME: string;
  VCERTNO: string;
  VMOBILE: string;
  VCUSADDR: string;
}
export type ToldTruck = Told<StockedTruck>;

declare module '../../common/services' {
  interface Services {
    '/Stock/getCarList': (search: {
      filterStr: string;
      nPageIndex: number;
      nPageSize: number;
    }) => Data<{ totalnum: string }> & Rows<Stocked>;
    '/Stock/getCarInfo': (appraisal: { billNo: string }) => Rows<StockedTruck>;
  }
}
