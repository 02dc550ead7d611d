import type { Data, Done, Rows, Told } from '../../common/services';

/** A check of the maker's publicity at the dealers, for one period. */
interface StoredCheck {
  ID: string;
  /** @unconfirmed What the check is called; without it the lists show its id. */
  VNAME: string;
  /** @unconfirmed The first day on which its photos are taken. */
  VDATEBEGIN: string;
  /** @unconfirmed The last day on which they are taken. */
  VDATEEND: string;
  /** @unconfirmed The code of the review's result, which gives the result its colour. */
  VSTATE?: string;
  /** @unconfirmed The same in words. */
  VSTATENAME?: string;
}
export type PublicityCheck = Told<StoredCheck>;
/** An item of a check, as it was reviewed. */
interface StoredReview extends StoredCheck {
  VITEMID: string;
  /** @unconfirmed What was photographed. */
  VITEMNAME: string;
  /** @unconfirmed What the reviewer says of it. */
  VREMARK?: string;
}
export type PublicityReview = Told<StoredReview>;

interface StoredItem {
  /** @unconfirmed The item's id: without it no photo of a publicity check can be taken. */
  ITEMID: string;
  /** @unconfirmed What has to be photographed. */
  ITEMNAME: string;
  /** @unconfirmed What the photos have to show. */
  VREMARK: string;
  /** @unconfirmed No more than so many photos; without it any number will do. */
  NPICTURE: number;
  /** @unconfirmed How wide the photos are. */
  NWIDTH: number;
  /** "1": open. "2": handed in, and can be taken back. "0": closed. */
  ISCANSUBMIT: string;
}
export type PublicityItem = Told<StoredItem>;
interface StoredPhoto {
  IMGID: string;
  DTSTAMP: string;
  /** Missing when an example belongs to the whole check. */
  ITEMID?: string;
}
export type PublicityPicture = Told<StoredPhoto>;
interface CheckItems {
  vDateBegin: string;
  vDateEnd: string;
  itemList: StoredItem[];
}

interface Period {
  vBeginDate: string;
  vEndDate: string;
}
interface OfDealer {
  vZorDealerId: string;
}

declare module '../../common/services' {
  interface Services {
    '/MarketActivity/GetPublicityCheckList': (search: Period) => Data<{ publicityCheckList: StoredCheck[] }>;
    '/MarketActivity/GetPublicityCheckReviewList': (
      search: OfDealer & Period & { vFinishState: string },
    ) => Data<{ publicityCheckReviewList: StoredReview[] }>;
    /** The check's items, the maker's examples, and the dealer's photos. */
    '/MarketActivity/GetPublicityCheckItemList': (
      check: OfDealer & { vID: string },
    ) => Data<CheckItems> & Rows<StoredPhoto> & { datalist1: StoredPhoto[] };
    /** One item with its photos. */
    '/MarketActivity/GetPublicityCheckItemImgList': (
      item: OfDealer & { vID: string; vItemID: string },
    ) => Data<CheckItems> & Rows<StoredPhoto>;
    '/MarketActivity/UploadPublicityCheckFile': (
      photo: OfDealer & { vItemID: string; vFileData: string; vFileName: string; vClass: string; vAddress: string },
    ) => Data<{ id: string }>;
    '/MarketActivity/DeletePublicityCheckFile': (photo: { nId: string }) => Done;
    '/MarketActivity/UpdateCheckItemState': (
      item: OfDealer & { vItemID: string; vOprType: string },
    ) => Data<{ ISCANSUBMIT: string }>;
  }
}
