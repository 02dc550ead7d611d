import type { Done, Told } from '../../common/services';
import type { StoredPhoto } from '../pictures';
import type { Many, One } from '../service';

/** What a service station tells of itself. Each item is reviewed by itself, and has the fields of its kind. */
export interface StoredItem {
  /** Empty until the service has got to know the station. */
  id?: string;
  submitType?: string;
  title: string;
  /** "01" only to read, "02" a place on the map, "03" a telephone number, "04" photos, "05" photos and a text. */
  showType: '01' | '02' | '03' | '04' | '05';
  /** "02": passed, "03": refused. */
  auditStatus?: string;
  auditName?: string;
  auditFailRemark?: string;
  remark?: string;
  /** How many photos it takes, and how wide they are. */
  npicture?: string;
  vTargetWith?: string;
  vDealerName?: string;
  address?: string;
  nlon?: string;
  nlat?: string;
  phone?: string;
  otherRemark?: string;
}
export type StationItem = Told<StoredItem>;
/** What an item is submitted with, by its kind. */
export interface Submission {
  nSubmitID: string;
  vSubmitType: string;
  vSubmitContent: string;
  nLon?: string | number;
  nLat?: string | number;
  nPicList?: string[];
}
interface StoredStationPhoto extends Omit<StoredPhoto, 'nPicId'> {
  nPicID: string;
  vSubmitType: string;
}

/** A repair technician whom a station has registered with the service. */
interface StoredTechnician extends Omit<StoredPhoto, 'nPicId'> {
  nXLGID: string;
  nXLGPicID: string;
  vXLGName: string;
  vXLGGrade: string;
  vXLGGradeDesc: string;
  vXLGSpeciality: string;
  vXLGAuditReason: string;
}
export type Technician = Told<StoredTechnician>;

declare module '../../common/services' {
  interface Services {
    '/BillTest/GetDealerInfo': () => Many<{ reviewName: string; items: StoredItem[] }>;
    '/BillTest/GetDealerPicList': () => Many<StoredStationPhoto>;
    '/BillTest/DealDealerInfo': (item: Submission) => Done;
    /** The technicians of one review state ("01" waiting, "02" passed, "03" refused), or a single one. */
    '/BillTest/GetXLGList': (search: {
      vXLGName?: string;
      vXLGAudit?: string;
      nXLGID?: string;
    }) => Many<StoredTechnician>;
    /** `nXLGID` is "0" for a new technician. */
    '/BillTest/DealXLGInfo': (technician: {
      nXLGID: string;
      vXLGName: string;
      vXLGGrade: string;
      vXLGSpeciality: string;
    }) => One<{ nXLGID: string }>;
    '/BillTest/DeleteXLGInfo': (technician: { nXLGID: string; nXLGPicID: string }) => Done;
  }
}
