import type { Data, Done, Rows, Told } from '../../common/services';

/** A key account: a large customer, whom the staff visit. */
interface StoredAccount {
  VKAID: string;
  VKANAME: string;
  VADDRESS: string;
  /** The city that the address lies in. */
  VCITYNAME: string;
  /** @unconfirmed What lists and the map's table show of a customer; the service sorts by these names. */
  VLEVELNAME: string;
  VINDUSTRYNAME: string;
  VTRANSPORTGOODSNAME: string;
  /** Where its vehicles drive from and to. */
  VTRANSPORTLINE: string;
  NCARCOUNT: number;
  NSALECOUNT: number;
}
export type KeyAccount = Told<StoredAccount>;
interface AccountSearch {
  vKALevel: string;
  vProvinceID: string;
  vCityID: string;
  vKAName: string;
}

/** A visit as the lists have it. */
interface ListedVisit {
  ID: string;
  VKANAME: string;
  /** @unconfirmed Lists show it, and the others below. */
  VFINISHSTATE: string;
  VFINISHSTATENAME: string;
  VVISITERNAME: string;
  VDEALERNAME: string;
  VVISITAIM: string;
  DVISIT: string;
}
export type VisitRow = Told<ListedVisit>;
export interface VisitSearch {
  vFinishState: string;
  vBeginDate: string;
  vEndDate: string;
  vKAName: string;
}

interface StoredVisit {
  ID: string;
  VFINISHSTATE: string;
  VKANAME: string;
  VADDRESS: string;
  VCITYNAME: string;
  VARRANGERNAME: string;
  VARRANGEPOSITION: string;
  VVISITERNAME: string;
  VVISITERTEL: string;
  VVISITAIM: string;
  VVISITRESULT: string;
  VCHECKOPINION: string;
}
export type ToldVisit = Told<StoredVisit>;
/** What has to be photographed on a visit. */
interface StoredCheckItem {
  vType: string;
  vName: string;
  /** @unconfirmed How many photos it takes at most; any number when nobody says. */
  nMaxCount: number;
  /** @unconfirmed What has to be seen on them. */
  vRemark: string;
}
export type CheckItem = Told<StoredCheckItem>;
interface PhotoFacts {
  DTSTAMP: string;
  /** "1": the photo was taken too far away from the customer, and `VDESC` has to explain why. */
  VOUTFLAG: string;
  VDESC: string;
}
interface StoredPhoto extends PhotoFacts {
  IMGID: string;
  /** The `vType` of the item that the photo is for. */
  IMGTYPE: string;
}
export type ToldPhoto = Told<StoredPhoto>;
interface ExplainedPhoto {
  IMGID?: string | number;
  IMGTYPE: string;
  VOUTFLAG: string;
  VDESC: string;
}
interface Review {
  vZorUserID: string;
  vVisitID: string;
  vBussinessType: string;
  vCheckDesc: string;
  /** "01" passed, "02" rejected. */
  vCheckResult: '01' | '02';
}
interface UploadedPhoto {
  vVisitID: string;
  vFileData: string;
  vFileName: string;
  vClass: string;
  vAddress: string;
  vPhotoLng: number;
  vPhotoLat: number;
  /** Where the customer is; empty when the map doesn't find the address. */
  vCenterLng: number | '';
  vCenterLat: number | '';
}

interface Enterprise {
  VKANAME: string;
  VCORPORATION: string;
  DSETUPDATE: string;
  NREGISTERED: string;
  VKACODE: string;
  VCOMPANYTYPE: string;
  VREGADDRESS: string;
  VSCOPE: string;
}
interface Business {
  VINDUSTRYNAMES: string;
  VRANKING: string;
  VGOODSNAME: string;
  VGOODSSOURCE: string;
  NLINENAME: string;
  NLINEENDNAME: string;
  VCARNATURE: string;
  VCARCYCLE: string;
}
interface Cooperation {
  /** `value` is what stands at the year's marker: a level's name, or how many vehicles were bought. */
  levelList: { year: string; levelCode: number; value: string }[];
  salesVolumeList: { year: string; value: number }[];
  /** @unconfirmed The columns of the tables of vehicles and of authorisations. */
  vehicleList: { VSERIES: string; VMODEL: string; VDRIVE: string; VPOWER: string; NCOUNT: number; VYEAR: string }[];
  authList: { VFILENAME: string; DCREATE: string; VAUTHNAME: string; DVALID: string }[];
  visitList: ListedVisit[];
  vAchievement: string;
}
export type ToldCooperation = Told<Cooperation>;
interface Member {
  id: string;
  /** @unconfirmed The table's columns. */
  VNAME: string;
  VDEPT: string;
  VPOSITION: string;
  VTEL: string;
  VROLE: string;
}
export type MemberRow = Told<Member>;
interface Resume {
  IMGID: string;
  DTSTAMP: string;
  VNAME: string;
  VTEL: string;
  VSEXNAME: string;
  VNATIONNAME: string;
  DBIR: string;
  VPOLOTICS: string;
  VRELIGION: string;
  VADDRESS: string;
  NHEIGHT: string;
  NWEIGHT: string;
  VHOBBY: string;
  VDRINK: string;
  VSMOKE: string;
  VBACKGROUND: string;
  VPROFESS: string;
  VACH: string;
  VEVA: string;
}
export type ToldResume = Told<Resume>;

declare module '../../common/services' {
  interface Services {
    '/KeyAccountVisit/GetKAList': (search: { vZorDealerId: string } & AccountSearch) => Rows<StoredAccount>;
    '/KeyAccountVisit/GetKAListForMap': (
      search: AccountSearch & {
        vIndustry: string;
        vTransportGoods: string;
        nTransportLine: string;
        nTransportLineEnd: string;
        nSaleCountStart: string;
        nSaleCountEnd: string;
        vSortKey: string;
        vSortOrder: string;
      },
    ) => Rows<StoredAccount>;

    '/KeyAccountVisit/GetKAVisitList': (search: { vZorDealerId: string } & VisitSearch) => Rows<ListedVisit>;
    '/KeyAccountVisit/GetKAVisitCheckList': (
      search: { vZorUserID: string; vBussinessType: string; vBussinessID: string } & VisitSearch,
    ) => Rows<ListedVisit>;
    /** Without `vVisitID`, the service begins a visit, or gives back one that was begun and not yet submitted. */
    '/KeyAccountVisit/GetVisitDetail': (visit: {
      vZorDealerID: string;
      vZorUserID: string;
      vKAID: string;
      vVisitID: string;
    }) => Data<StoredVisit> & Rows<StoredCheckItem> & { datalist1: StoredPhoto[] };
    '/KeyAccountVisit/SaveVisit': (visit: {
      vFinishState: '00' | '10';
      vZorUserID: string;
      vVisitID: string;
      vArrangerName: string;
      vArrangePosition: string;
      vVisiterName: string;
      vVisiterTel: string;
      vVisitAim: string;
      vVisitResult: string;
      vPicDescList: ExplainedPhoto[];
    }) => Done;
    '/KeyAccountVisit/SaveVisitCheck': (review: Review) => Done;
    '/KeyAccountVisit/UploadVisitFile': (photo: UploadedPhoto) => Data<PhotoFacts & { id: string }>;
    '/KeyAccountVisit/DeleteVisitFile': (photo: { nId?: string | number }) => Done;

    '/KeyAccountVisit/GetKADetailForEnterprise': (account: { vKAID: string }) => Data<Enterprise>;
    '/KeyAccountVisit/GetKADetailForBusiness': (account: { vKAID: string }) => Data<Business>;
    /** @outside This one wants `VKAID` in capitals. */
    '/KeyAccountVisit/GetKADetailForCooperation': (account: { VKAID: string }) => Data<Cooperation>;
    '/KeyAccountVisit/GetKADetailForOrganization': (account: { vKAID: string }) => Data<{
      organizationList: Member[];
    }>;
    '/KeyAccountVisit/GetKADetailForResume': (person: { vID: string }) => Data<Resume>;
  }
}
