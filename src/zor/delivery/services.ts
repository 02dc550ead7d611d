import type { Data, Rows, Told } from '../../common/services';
import type { DeliveryRole } from './roles';

/** Vehicles of one stage: whose, and of which family; of all families without one. */
interface Waiting extends DeliveryRole {
  vSeriesCode: string;
  vPointCode: string;
}

/** Somebody whose vehicles may be counted. */
interface Organisation {
  VROLETYPE: DeliveryRole['vRoleType'];
  VROLEID: string;
  VNAME: string;
}
interface CountedOrganisation {
  NORGAN: string;
  VORGANNAME: string;
  NCOUNT: number;
  /** Those that have waited too long. */
  NOVERDUE: number;
}
export type OrganisationRow = Told<CountedOrganisation>;
interface WaitingVehicle {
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
export type VehicleRow = Told<WaitingVehicle>;

/** Each stage's vehicles now, and on the last days. */
type StageName = 'vDRK' | 'vDCK' | 'vFirst' | 'vWH' | 'vSecond';
type StageCounts = Record<`${StageName}Count`, number> & Record<`${StageName}List`, { text: string; value: number }[]>;
export type Counts = Told<StageCounts>;

declare module '../../common/services' {
  interface Services {
    '/TrackingVehicle/GetVehicleDeliveryDict': (role: {
      vType: string;
      vID: string;
    }) => Data<{ dictList: Organisation[] }>;
    '/TrackingVehicle/GetVehicleDeliveryCount': (role: DeliveryRole & { vSeriesCode: string }) => Data<StageCounts>;
    '/TrackingVehicle/GetVehicleDeliveryCountList': (
      stage: Waiting & { vQureyType: '01' | '02' | '04' },
    ) => Rows<CountedOrganisation>;
    '/TrackingVehicle/GetVehicleDeliveryVinList': (stage: Waiting) => Rows<WaitingVehicle>;
  }
}
