import type { Data, Rows, Told } from '../../common/services';

interface StoredVehicle {
  VVIN: string;
  VPRODUCTCODE: string;
  STATUS: string;
  VINBILLNO: string;
  VTJOBNO: string;
  UPDATEDATE: string;
  VLNG: number;
  VLAT: number;
}
export type ListedVehicle = Told<StoredVehicle>;

interface VehicleSearch {
  /** "dea": a dealer; "ck": the warehouses that somebody keeps. */
  roleType: string;
  roleId: string;
  /** @unconfirmed "0" to "3"; "" while a VIN is looked for. Do those of "3" wait to be settled, as their tab says? */
  carType: string;
  /** @outside Always empty. */
  searchType?: string;
  search?: string;
  pageNum?: number;
  pageCount?: number;
}

/** How far a vehicle has come, and what went wrong with it. */
interface StoredCourse {
  VVIN: string;
  currLng: number;
  currLat: number;
  vShipmentInfo?: {
    vBillNo: string;
    vCarrier: string;
    /** Days on the way to the warehouse, and to the dealer. */
    dInvTransport: number;
    dDealerTransport: number;
    dArrive: string;
    vInvName: string;
  };
  vExpInfo: { vExpMessage: string }[];
}
export type VehicleCourse = Told<StoredCourse>;

/** Who the user is: what he may know of a vehicle depends on it. */
export interface VehicleScope {
  vCompanyID: string;
  vOrgType: string;
  vParentID: string | number;
  vBussinessID: string;
  vDealerID: string;
}

declare module '../../common/services' {
  interface Services {
    /** The vehicles, and how many there are in each state. */
    '/TrackingVehicle/getCarContAndLIst': (
      search: VehicleSearch,
    ) => Data<{ COUNTDRK: number; COUNTDCK: number; COUNTZTC: number; COUNTDJS: number }> & Rows<StoredVehicle>;
    '/TrackingVehicle/GetVehicleInfo': (
      vehicle: VehicleScope & {
        /** @unconfirmed "02": `vVin` is a whole VIN. */
        vBillType: string;
        vVin: string;
      },
    ) => Data<StoredCourse>;
  }
}
