import type { Data, Told } from '../../common/services';

/** What a customer's truck is to be like. */
export interface Conditions {
  strainName: string;
  platformName: string;
  driveName: string;
  horsepower: string;
  speedRatio: string;
  dischargeName: string;
}
/** A connected truck and what it has used on the road. */
interface StoredVehicle {
  carModelValue: string;
  chassisNum: string;
  ownerName: string;
  ownerPhone: string;
  /** km */
  tripMileage: number;
  /** L */
  tripFuel: number;
  /** @outside The screen calls this L/km, though the name says L for 100 km. */
  tripFuel100km: number;
  engineTypeValue: string;
  engineModelValue: string;
  horsePowerValue: string;
  aftPitSpeed: string;
  powerType: string;
  bsx: string;
}
export type Vehicle = Told<StoredVehicle>;
type Names = { code: string; name: string }[];

declare module '../../common/services' {
  interface Services {
    '/BusinessOpport/GetDictForChooseCar': () => Data<{
      seriesList: Names;
      cabList: Names;
      driveTypeList: Names;
      emissionList: Names;
    }>;
    '/BusinessOpport/GetChooseCarDetailList': (
      truck: Conditions & { searchCode?: string },
    ) => Data<{ vehicleList: StoredVehicle[] }>;
  }
}
