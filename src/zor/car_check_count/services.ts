import type { Data, Rows, Told } from '../../common/services';

/** A number of vehicles, with the kinds that make it up. */
interface Total {
  name?: string;
  value: number;
  list: { name: string; value: number }[];
}
export type CountedTotal = Told<Total>;

interface Counted {
  NTOTAL: number;
  NNORMAL: number;
  NNOTNORMAL: number;
  DUPDATE: string;
}
/** An office, or a dealer of one. */
interface CountedGroup extends Counted {
  NORGAN?: string;
  VORGANNAME?: string;
  VDEALERID?: string;
  VDEALERNAME?: string;
}
interface CountedWarehouse extends Counted {
  /** @unconfirmed The warehouse's code and name: by the code its vehicles are asked for. Its counts are called as an office's. */
  WHCODE: string;
  WHNAME: string;
}
export type CountRow = Told<Counted>;

interface CountedVehicle {
  VVIN: string;
  /** "0": in order. */
  VEXCEPTIONFLAG: string;
  VEXCEPTIONINFO: string;
}
interface DealersVehicle extends CountedVehicle {
  NTOTALMILE: number;
  NPERSONMILE: number;
  NVEHICLEMILE: number;
  /** "0": the vehicle carries a box that tells where it is. */
  STUTA: string;
  LNG: string;
  LAT: string;
}
interface WarehousesVehicle extends CountedVehicle {
  /** @unconfirmed Of a warehouse's vehicles, "0": in order. Without it all count as exceptions. */
  VEXCEPTIONFLAG: string;
  VLNG: string;
  VLAT: string;
}
export type DealersVehicleRow = Told<DealersVehicle>;

type Kind = '' | number;
declare module '../../common/services' {
  interface Services {
    '/CarCheckCount/getCarContAndLIst': (whose: { oType: string; oTypeId: string; roleType: '' }) => {
      datalist1: Total[];
    };
    '/CarCheckCount/GetCarCheckCount': (kind: { roleType: Kind; oTypeId?: string }) => Rows<CountedGroup>;
    '/CarCheckCount/GetCarCheckCountSDCandDEA': (dealer: {
      otype: 'dea';
      otypeId: string;
      roleType: Kind;
      vExceptionFlag: string;
    }) => Rows<DealersVehicle>;
    '/CarCheckCount/GetCountWHList': () => Data<{ carCount: Total }> & Rows<CountedWarehouse>;
    '/CarCheckCount/GetCountCarList': (warehouse: {
      whCode: string;
      vExceptionFlag: string;
    }) => Data<{ carCount: Total }> & Rows<WarehousesVehicle>;
  }
}
