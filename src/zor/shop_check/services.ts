import type { Data, Done, Rows, Told } from '../../common/services';

/** The fields that name an outlet in every request. */
export interface Shop {
  vZorDealerId: string;
  /** "01": the dealer's own, "02": one of its second tier. */
  vNetWorkType: string;
  vBranchCode: string;
  vBranchID: string;
  vZorDealerCode: string;
}
/** An outlet of the second tier. */
interface StoredBranch {
  DEALERID: string;
  DEALERCODE: string;
  VBRANCH: string;
  VBRANCHID: string;
  VBRANCHNAMESHORT: string;
}
export type Branch = Told<StoredBranch>;

interface ItemState {
  /** @unconfirmed "01": handed in. With another code nobody knows what became of a submission without an answer. */
  vfinishstate: string;
  vfinishstatename: string;
  /** Whether the item takes photos now; see `refusals`. */
  iscansubmit: string;
}
/** Something that has to be photographed at the outlet. */
interface StoredItem extends ItemState {
  vreviewcontent: string;
  /** @unconfirmed So many photos, no more and no less; without it any number will do. */
  npicture: number;
  /** @unconfirmed What they have to show. */
  vpicturexplain: string;
  /** @unconfirmed The item's id, which goes along with its photos. */
  vreviewitemid: string;
}
export type ShopItem = Told<StoredItem>;
/** A part of the outlet. */
interface StoredPart {
  vreview: string;
  /** @unconfirmed What the part is called; without it its key is shown. */
  vreviewname: string;
  items: StoredItem[];
}
export type ShopPart = Told<StoredPart>;

/** A photo belongs to the item with the same `VREVIEW` (the part) and `VREVIEWCONTENT` (the text). */
interface StoredPhoto {
  IMGID: string;
  DTSTAMP: string;
  /** Goes along when the photo is downloaded. */
  FILETYPE: string;
  VREVIEW: string;
  VREVIEWCONTENT: string;
}
export type ShopPicture = Told<StoredPhoto>;

interface OfItem extends Shop {
  vReviewContent: string;
  vReviewItemID: string;
}

declare module '../../common/services' {
  interface Services {
    /** `vBranchType` "1": sales outlets. */
    '/ShopCheck/GetBranchListForShopCheck': (search: { vBranchType: string }) => Rows<StoredBranch>;
    /** Where the outlet is, and how near its photos have to be taken. */
    '/ShopCheck/GetShopLocation': (shop: Shop) => Data<{
      shopLng: number;
      shopLat: number;
      vValidDistance: number;
      vErrMsg: string;
    }>;
    '/ShopCheck/GetShopCheckItemList': (shop: Shop) => Data<{
      vDateBegin: string;
      vDateEnd: string;
      shopCheckList: StoredPart[];
    }>;
    /** The dealer's photos, and the maker's examples. */
    '/ShopCheck/GetShopCheckImgList': (shop: Shop) => Rows<StoredPhoto> & { datalist1: StoredPhoto[] };
    '/ShopCheck/UploadShopCheckFile': (
      photo: OfItem & {
        vFileData: string;
        vFileName: string;
        vClass: string;
        nPicture: string;
        vPicturExplain: string;
      },
    ) => Data<{ id: string }>;
    '/ShopCheck/DeleteShopCheckFile': (photo: { nId: string }) => Done;
    '/ShopCheck/SaveShopCheckStatus': (item: OfItem) => Data<ItemState>;
  }
}
