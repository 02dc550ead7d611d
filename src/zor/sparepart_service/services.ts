import type { Data, Rows, Told } from '../../common/services';

/** A part in a warehouse. */
interface Stored {
  /** @unconfirmed The number that a part is ordered by: a warehouse is opened with it. */
  VSPACODE: string;
  /** @unconfirmed The part's name; `VUNIT`: what it is counted in. */
  VSPANAME: string;
  VUNIT: string;
  /** @unconfirmed The warehouse's code, by which it is opened; `VWHNAME`: its name. */
  VWHCODE: string;
  VWHNAME: string;
  /** @unconfirmed Where the warehouse stands; without it there is no distance. */
  VLNG: number;
  VLAT: number;
  /** @unconfirmed How much of the part lies there. */
  NCOUNT: number;
}
interface Shelf extends Stored {
  /** @unconfirmed On which shelf a part lies. */
  VLOCATION: string;
}
export type StockRow = Told<Stored>;
/** How much of a part lies in one warehouse, for the map. */
type Place = Pick<Stored, 'VLNG' | 'VLAT' | 'NCOUNT'>;
export type StockPlace = Told<Place>;

interface Order {
  VBILLNO: string;
  /** @unconfirmed The order's state in words, whose colour it decides. */
  VORDERSTATNAME: string;
  /** @unconfirmed When it was ordered. */
  DBILLDATE: string;
  /** @unconfirmed What was ordered, and how much. */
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
  /** "01": ordered; "02": reviewed; "03": produced; "04": in stock; "05": dispatched; "06": arrived. */
  vStatus: string;
  /** @unconfirmed The stage's name, which becomes the title of its records. */
  vStatusName: string;
  /** @unconfirmed 1: there is more to read about the stage. Without it no stage opens. */
  nClickFlag: number;
  /** @unconfirmed When the stage was reached. */
  dStatusTime: string;
  vRemark?: string;
}
export type Stage = Told<OrderStage>;
/** What was done in a stage. */
interface StageRecord {
  /** @unconfirmed What was done in a stage, with which part and by whom: all names of this record. */
  VSPACODE: string;
  VSPANAME: string;
  NCOUNT: number;
  DOPERATE: string;
  VOPERATOR: string;
}
interface Shipment {
  /** @unconfirmed The shipment's number; `VEXPNAME`, `NCOUNT`, `DSHIP`: its courier, pieces and day. */
  VSHIPNO: string;
  /** Empty when no courier brings it. */
  VEXPBILLNO: string;
  /** @unconfirmed The courier: without it a parcel has no trace. */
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
    /** A part's stock in all warehouses, with the quantities for the map; or in `datalist1` the shelves of one. */
    '/SparepartService/GetSparepartStockList': (part: {
      vSpaKey: string;
      vWHCode: string;
      vLng: number;
      vLat: number;
    }) => Rows<Stored> & {
      data?: { sparepartCount: Place[] };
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
    /** What was done in a stage. From the dispatch on, `subList` has the shipments instead. */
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
