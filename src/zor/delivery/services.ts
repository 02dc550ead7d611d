import type { Data, Rows, Told } from '../../common/services';
import type { DeliveryRole } from './roles';

/** A day or a week, and how many vehicles waited then. */
interface Waited {
  text: string;
  value: number;
}
/** Each stage of the delivery has its count and its trend. */
interface StoredCounts {
  vDRKCount: number;
  vDRKList: Waited[];
  vDCKCount: number;
  vDCKList: Waited[];
  vFirstCount: number;
  vFirstList: Waited[];
  vWHCount: number;
  vWHList: Waited[];
  vSecondCount: number;
  vSecondList: Waited[];
}
export type StageCounts = Told<StoredCounts>;

/** An office's or a dealer's. */
interface StoredCount {
  NORGAN: string;
  VORGANNAME: string;
  NCOUNT: number;
  /** Those that have waited too long. */
  NOVERDUE: number;
}
export type OrganisationCount = Told<StoredCount>;

interface StoredVehicle {
  VVIN: string;
  VPRODUCTCODE: string;
  VPRODUCTNAME: string;
  VSERIESNAME: string;
  VDEALERNAME: string;
  VBILLNO: string;
  VPOINTNAME: string;
  DBEGIN: string;
  NDAYS: number;
  VCARRIER: string;
}
export type WaitingVehicle = Told<StoredVehicle>;

interface OfStage extends DeliveryRole {
  vSeriesCode: string;
  vPointCode: string;
}

declare module '../../common/services' {
  interface Services {
    /** Whose vehicles can be counted. */
    '/TrackingVehicle/GetVehicleDeliveryDict': (role: { vType: string; vID: string }) => Data<{
      dictList: { VROLETYPE: string; VROLEID: string; VNAME: string }[];
    }>;
    '/TrackingVehicle/GetVehicleDeliveryCount': (family: DeliveryRole & { vSeriesCode: string }) => Data<StoredCounts>;
    '/TrackingVehicle/GetVehicleDeliveryCountList': (stage: OfStage & { vQureyType: string }) => Rows<StoredCount>;
    '/TrackingVehicle/GetVehicleDeliveryVinList': (stage: OfStage) => Rows<StoredVehicle>;
  }
}
