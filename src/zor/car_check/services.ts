import type { Data, Done, Rows, Told } from '../../common/services';
import type { BillStatus, CheckSubject, CheckType, ExceptionOf, ExceptionQuery } from './checks';

/** A vehicle in a check. */
interface Checked {
  vVin: string;
  /** "1": it is not where it should be, or not as it should be. */
  vExceptionFlag: string;
  vExceptionInfo: string;
  vStatus: string;
  dUpdate: string;
  vLocationName?: string;
  /** Kilometres from the user, and from the vehicle, to the place. */
  nPersonMile: number;
  nVehicleMile: number;
  vLng: string;
  vLat: string;
}
export type CheckedVehicle = Told<Checked>;
interface CheckPage {
  Info: { vCheckNum: number; vExceptionNum: number; vRightNum: number; vTotalRows: number };
  InfoList: Checked[];
  /** A dealer's monitored, bought-out and supervised vehicles. */
  countInfo: { njk: number; nmd: number; njg: number };
  vLngCenter: number;
  vLatCenter: number;
  vRadius: number;
}
export type CheckedPage = Told<CheckPage>;

/** A vehicle in a past check. */
interface CheckedOnce {
  /** @unconfirmed In the history of checks: the vehicle, the kind of check and its number. By all three its photos are kept. */
  vVin: string;
  vCheckType: string;
  vCheckBillNo: string;
  /** @unconfirmed In the same history; "1": it was not where it should have been, "0": it was, and needs no photos. */
  vExceptionFlag: string;
  /** @unconfirmed In the same history: what was wrong, and when it was found. */
  vExceptionInfo: string;
  dCheck: string;
  vLng: string;
  vLat: string;
}
export type PastVehicle = Told<CheckedOnce>;
interface StoredCheck {
  countInfo: { nTotalSum: number; nUnnomalSum: number; nNomalSum: number };
  InfoList: CheckedOnce[];
  checkTimeBegin: string;
  checkTimeEnd: string;
  /** @unconfirmed "0" not checked yet, "1" checked; any other state stands there as it comes. */
  checkFlag: string;
}
export type PastCheck = Told<StoredCheck>;
/** Which history: of an outlet, or of a warehouse. */
export interface PastQuery {
  vCheckType: CheckType;
  filterSign: string;
  vOrgType: string;
  vDealerID?: string;
  vPointID?: string;
  vPointCode?: string;
  vQueryType?: string;
  vDealerCode?: string;
  vStorageID?: string;
  vStorageCode?: string;
}

interface StoredOutlet {
  BRANCHID: string;
  BRANCHCODE: string;
  BRANCHNAME: string;
  DEALERCODE: string;
  DEALERID: string;
}

/** A photo that explains why a vehicle was not in order. */
interface StoredPhoto {
  IMGID: string;
  /** @unconfirmed How far from the place the service finds it: in kilometres? */
  VWHDISTANCE: number;
  DCREATE: string;
  DTSTAMP: string;
  /** Where it was taken, in the map's coordinates. */
  VLNG: string;
  VLAT: string;
}
export type ExceptionImage = Told<StoredPhoto>;

/** Whose vehicles have such photos: an office, a dealer of one, or a warehouse. */
interface Group {
  NORGAN?: string;
  SDCNAME?: string;
  /** @unconfirmed The dealer's id, code and name: by the code his vehicles are asked for. */
  VDEALERID?: string;
  VDEALERCODE?: string;
  VDEALERNAME?: string;
  VWHCODE?: string;
  VWHNAME?: string;
  /** @unconfirmed How many vehicles. */
  NCOUNT: number;
}
export type ReviewedGroup = Told<Group>;

/** A vehicle with such photos. */
interface VehicleOfBill {
  /** @unconfirmed The vehicle, and the number of its check: both open its photos. */
  VVIN: string;
  VCHECKBILLNO: string;
  VCHECKTYPE: CheckType;
  NWHID: string;
  VWHCODE: string;
  VTARGETCODE: string;
  /** @unconfirmed What was wrong, and when it was found. */
  VEXCEPTIONINFO: string;
  DCHECK: string;
}
export type ExceptionVehicle = Told<VehicleOfBill>;

/** What is checked, from which phone, and where that is. */
interface CheckedFrom extends CheckSubject {
  vImei: string;
  vOprtLng?: number;
  vOprtLat?: number;
}
declare module '../../common/services' {
  interface Services {
    '/ScancodeAndCheck/GetCheckTime': (kind: Pick<CheckSubject, 'vCompanyId' | 'vCheckType'>) => Data<object>;
    '/ScancodeAndCheck/GetCheckSettings': (place: {
      vCompanyId: string;
      vCheckType: CheckType;
      vWHID: string;
    }) => Data<{ isExistsWH: number; vBeginTime?: string; vEndTime?: string }>;
    '/ScancodeAndCheck/GetCheckResult': (
      page: CheckedFrom & { filterSign: string; nPageIndex: number; nPageSize: string },
    ) => Data<CheckPage>;
    '/ScancodeAndCheck/UpdateCheckResult': (check: CheckedFrom) => Done;
    '/ScancodeAndCheck/GetCheckResultForHistory': (query: PastQuery) => Data<StoredCheck>;
    /** "0": service outlets, "1": sales outlets. */
    '/SysCommon/GetAllBranchListForCheck': (kind: { vBranchType: '0' | '1' }) => Rows<StoredOutlet>;

    '/ScancodeAndCheck/GetCheckExceptionImgList': (
      vehicle: ExceptionOf,
    ) => Data<{ vStatus: BillStatus; nMainId: string }> & Rows<StoredPhoto>;
    '/ScancodeAndCheck/UploadCheckExceptionFile': (
      photo: ExceptionOf & {
        vFileData: string;
        vFileName: string;
        vClass: string;
        nMainID: string;
        vLng: number;
        vLat: number;
      },
    ) => Data<{ DCREATE: string; IMGID: string; VWHDISTANCE: number }>;
    '/ScancodeAndCheck/DeleteCheckExceptionFile': (photo: { nId: string }) => Done;
    '/ScancodeAndCheck/SaveCheckExceptionStatus': (bill: { vSubmitType: BillStatus; nMainID: string }) => Done;
    /** All offices, or with `vSDCID` the dealers of one. */
    '/ScancodeAndCheck/GetCheckExceptionList': (query: ExceptionQuery & { vSDCID?: string }) => Rows<Group>;
    '/ScancodeAndCheck/GetCheckExceptionWHList': (query: ExceptionQuery) => Rows<Group>;
    '/ScancodeAndCheck/GetCheckExceptionVINList': (query: ExceptionQuery & { WHCODE: string }) => Rows<VehicleOfBill>;
  }
}
