import type { Data, Rows, Told } from '../../common/services';

/** A part in a warehouse. */
interface Stored {
  /** The number that it is ordered by. */
  VSPACODE: string;
  VSPANAME: string;
  VUNIT: string;
  VWHCODE: string;
  VWHNAME: string;
  VLNG: number;
  VLAT: number;
  NCOUNT: number;
}
interface Shelf extends Stored {
  VLOCATION: string;
}
export type StockRow = Told<Stored>;
export type ShelfRow = Told<Shelf>;
/** How much of a part lies in one warehouse, for the map. */
export type StockPlace = Pick<StockRow, 'VLNG' | 'VLAT' | 'NCOUNT'>;

interface Order {
  VBILLNO: string;
  VORDERSTATNAME: string;
  DBILLDATE: string;
  VSPANAME: string;
  NCOUNT: number;
}
export type OrderRow = Told<Order>;
/** A spare-parts centre with its service stations. */
interface Centre {
  vspacntrname: string;
  childrens: { vdlrname: string; vdealerid: string }[];
}

/** One of the stages that an order runs through, from its placing to the arrival of the parts. */
interface OrderStage {
  vStatus: string;
  vStatusName: string;
  /** 1: there is more to read about it. */
  nClickFlag: number;
  dStatusTime: string;
  vRemark?: string;
}
export type Stage = Told<OrderStage>;
/** What was done in a stage. */
interface StageRecord {
  VSPACODE: string;
  VSPANAME: string;
  NCOUNT: number;
  DOPERATE: string;
  VOPERATOR: string;
}
export type StageRow = Told<StageRecord>;
interface Shipment {
  VSHIPNO: string;
  /** Empty when no courier brings it. */
  VEXPBILLNO: string;
  VEXPTYPE: string;
  VEXPNAME: string;
  NCOUNT: number;
  DSHIP: string;
}
export type ShipmentRow = Told<Shipment>;
/** Something that a courier did with a parcel. */
interface CourierEvent {
  ACCEPTTIME: string;
  /** Place names joined by "/": the area first, the place itself last. */
  ACCEPTADDRESS: string;
  REMARK?: string;
}
export type TraceEvent = Told<CourierEvent>;

declare module '../../common/services' {
  interface Services {
    /** Of all warehouses, with their quantities for the map; or in `datalist1` the shelves of one. */
    '/SparepartService/GetSparepartStockList': (part: {
      vSpaKey: string;
      vWHCode: string;
      vLng: number;
      vLat: number;
    }) => Rows<Stored> & {
      data?: { sparepartCount: Pick<Stored, 'VLNG' | 'VLAT' | 'NCOUNT'>[] };
      datalist1?: Shelf[];
    };

    '/SparepartService/GetCenterAndServiceList': (user: {
      vZorUserID: string;
    }) => Data<{ centerAndServiceList: Centre[] }>;
    '/SparepartService/GetSparepartTrackList': (search: {
      vZorDealerId: string;
      vBillNo: string;
      vBeginDate: string;
      vEndDate: string;
      vOrderStatus: string;
      /** "01": urgent; "02": bulky. */
      vQueryType: '01' | '02';
    }) => Rows<Order>;
    '/SparepartService/GetSparepartTrackDetail': (order: {
      vBillNo: string;
    }) => Data<{ currState: string; trackList: OrderStage[] }>;
    /** What was done in a stage; from the dispatch on, the shipments. */
    '/SparepartService/GetSparepartTrackSubDetail': (stage: {
      vBillNo: string;
      vSubType: string;
    }) => Rows<StageRecord> & { data?: { subList: Shipment[] } };
    '/SparepartService/GetExpressTraceDetail': (parcel: {
      vExpressType: string;
      vExpressNO: string;
    }) => Rows<CourierEvent>;
  }
}
