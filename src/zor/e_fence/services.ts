import type { Data, Rows, Told } from '../../common/services';

/** An outlet, and the dealer or service station that owns it. */
interface StoredOutlet {
  VBRANCHID: string;
  VBRANCH: string;
  VBRANCHNAMELONG: string;
  VBRANCHPROVINCE: string;
  VBRANCHCITY: string;
  VBRANCHPROVINCEID: string;
  VBRANCHCITYID: string;
  DEALERID: string;
  DEALERCODE: string;
  DEALERNAME: string;
  VDEALERPROVINCE: string;
  VDEALERCITY: string;
  VDEALERPROVINCEID: string;
  VDEALERCITYID: string;
}
export type OutletRecord = Told<StoredOutlet>;

interface StoredFence {
  id: string;
  fenceName: string;
  /** 0: a circle. */
  fenceType: number;
  /** 0: for good, 1: for a time. */
  fenceModel: number;
  /** 0: in use. */
  stopFlag: number;
  /** "longitude,latitude". */
  center: string;
  radius: number;
  /** The corners of a polygon: a JSON list of pairs. */
  geofence: string;
  city: string;
}
export type FenceRecord = Told<StoredFence>;

/** A fence as it is sent: always a circle. */
export interface NewFence {
  /** "": the outlet has none yet. */
  id: string;
  fenceName: string;
  fenceType: 0;
  fenceModel: string;
  center: string;
  radius: number;
  geofence: null;
  serviceType: string;
  stopFlag: string;
  loginCode?: string;
  loginName?: string;
  province?: string;
  city?: string;
  networkCode?: string;
  networkName?: string;
  networkProvince?: string;
  networkcity?: string;
  vDealerID?: string;
  vBranchID?: string;
  vDealerProvinceID?: string;
  vDealerCityID?: string;
  vBranchProvinceID?: string;
  vBranchCityID?: string;
  vZorUserID: string;
  vReason: string;
  vFenceAddress: string;
}

/** A change that was asked for an outlet's fence. */
interface StoredChange {
  VBRANCHNAMESHORT: string;
  /** "longitude,latitude" of the old centre and of the new one. */
  VCENTER: string;
  VUPDATECENTER: string;
  /** @unconfirmed Why the fence is to be changed; a lost answer is found by it. */
  VREASON: string;
  /** @unconfirmed Who asks for the change. */
  VAPPLYNAME: string;
  /** @unconfirmed When he asked. */
  DAPPLYTIME: string;
}
export type FenceChange = Told<StoredChange>;

/** A vehicle in or near a fence. */
interface StoredVehicle {
  /** "1": it is shown. */
  vShow: string;
  vLng: number;
  vLat: number;
  vVIN: string;
  vLicence: string;
  vSeriesName: string;
  dBuyTime: string;
}
export type NearVehicle = Told<StoredVehicle>;

/** Names the outlet whose fence is asked for. */
interface OfOutlet {
  serviceType: string;
  networkCode?: string;
  loginCode?: string;
}

declare module '../../common/services' {
  interface Services {
    /** Of a network: "0" service, "1" sales. */
    '/SysCommon/GetAllBranchList': (network: { vBranchType: string }) => Rows<StoredOutlet>;
    '/SysCommon/GetEfenceInfo': (
      outlet: OfOutlet & { vBranchID?: string; vDealerID?: string; vZorUserID: string },
    ) => Data<{ efenceInfo?: StoredFence; efenceTime?: string }>;
    '/SysCommon/SaveEfenceInfo': (fence: NewFence) => Data<{ efenceID: string; efenceTime: string }>;
    '/SysCommon/GetEfenceInfoForVehicle': (
      outlet: OfOutlet,
    ) => Data<{ efenceInfo?: StoredFence }> & Rows<StoredVehicle>;
    '/SysCommon/GetEfenceChangeList': (search: {
      /** "20": still to be reviewed. */
      vStatus: string;
      vBeginDate: string;
      vEndDate: string;
      /** A dealer, the dealers of an office, or "" for all. */
      dealerId: string | { nDealerID?: string }[];
    }) => Rows<StoredChange>;
  }
}
