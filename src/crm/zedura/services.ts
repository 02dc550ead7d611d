import type { Done, Told } from '../../common/services';
import type { Many } from '../service';

/** An article that was dispatched to the user's dealer. */
interface StoredArticle {
  NDISPATCHID: string;
  VTITLE: string;
  VPICURL: string;
  DDOWNTIME: string;
  /** "01": it has been forwarded. */
  VFORWARDFLAG: string;
  VMATERIALTYPE: string;
}
export type Article = Told<StoredArticle>;
interface StoredNotice {
  NNOTICEID: string;
  NDISPATCHID: string;
  VTITLE: string;
  VCONTENT: string;
  DDOWNTIME: string;
  /** "0": it has not been read yet. */
  VREADFLAG: string;
}
export type Notice = Told<StoredNotice>;
/** How many have still to be forwarded or read, how many have been, and how many there are in all. */
interface StoredCounts {
  vNoCount: number;
  vYesCount: number;
  vTotalCount: number;
}
export type Counts = Told<StoredCounts>;
interface Counted<T> extends Many<T> {
  vData: StoredCounts;
}
interface Period {
  vDownTimeBegin: string;
  vDownTimeEnd: string;
  vZorDealerCode: string | undefined;
}

declare module '../../common/services' {
  interface Services {
    '/DuriradCustom/ZARDispatchList': (
      search: Period & { vType: string; vLabelID: string; vForwardType: string },
    ) => Counted<StoredArticle>;
    '/DuriradCustom/ZARLabelList': () => Many<{ ID: string; VLABELNAME: string }>;
    '/DuriradCustom/ZARForwardSave': (forward: { vOperatorID: string; vDispatchID: string; vChannel: string }) => Done;
    '/DuriradCustom/ZARNoticeListApp': (search: Period & { vReadType: string }) => Counted<StoredNotice>;
    '/DuriradCustom/ZARNoticeReadSave': (notice: { vDispatchID: string; vOperatorID: string }) => Done;
  }
}
