import type { Data, Done, Rows, Told } from '../../common/services';

/** What happens to a vehicle: stock-in, stock-out, arrival at a dealer's outlet, settlement, retail. */
export type DealFlag = '0' | '1' | '2' | '3' | '4';
/**
 * What a receipt waits for: the questionnaire, the signatures of driver, receiver and manager; 5: nothing. The service
 * calls a receipt a job.
 */
export type JobStatus = '1' | '2' | '3' | '4' | '5';

/** The answer to each step of a vehicle's receipt: what the receipt waits for next. */
interface ReceiptStep {
  nowStatus: JobStatus;
}
interface Booked extends ReceiptStep {
  vWHjobno: string;
  /** The vehicle's position, from the locator that it carries. */
  vCarLng: string;
  vCarLat: string;
  /** "1": the next scan checks the vehicle against its fence. */
  isCheckEFence: string;
}
export type JobAnswer = Told<Booked>;

/** A receipt that somebody has still to sign. */
interface OpenReceipt {
  /** @unconfirmed The receipt's number: without it no signature can be handed in. */
  vWHjobno: string;
  /** @unconfirmed Who signs next. */
  nowStatus: JobStatus;
  /** @unconfirmed Which vehicle it is about; without it the receipt's number stands there. */
  vVin: string;
  /** @unconfirmed Its model, and when it came. */
  vProductName: string;
  dReceive: string;
}
export type UnsignedJob = Told<OpenReceipt>;

interface Reason {
  vChildID: string;
  vName: string;
}
/** What a receiver is asked about the delivery. */
interface AskedQuestion {
  /** "01" to be answered in words, "02" satisfied or not. */
  vType: string;
  /** 1: it has to be answered. */
  vMust: number;
  /** @unconfirmed The question itself. */
  vName: string;
  /** Why somebody may be dissatisfied. */
  vChild?: Reason[];
}
export type Question = Told<AskedQuestion>;
export interface Answered extends AskedQuestion {
  /** "1" satisfied, "0" dissatisfied. */
  vSelect: string;
  /** The reason's id and name. */
  vSelectDetail: string;
  vSelectDesc: string;
  /** The answer in words. */
  vContent: string;
}
export type AnsweredQuestion = Told<Answered>;

export interface Signed {
  vWHjobno: string;
  /** @unconfirmed The handwriting, in a data URL: can the service open an SVG picture? */
  vFileData: string;
  /** "TruSign" the driver, "ReceiverSign" the receiver, "ReceivedeptSign" the receiving unit's manager. */
  vClass: string;
}
/** Four ratings, each from 1 to 5, and a comment. */
export interface Rating {
  VVIN: string;
  NOPRT: string;
  VEVALUATE: string;
  NSERVICEATTITUDE: number;
  NCONDITION: number;
  NTRANSPEED: number;
  NSATISFACTION: number;
}

/** One deal, or "-1" stock-in and stock-out, "-2" arrival, settlement and retail together. */
export type QueryType = DealFlag | '-1' | '-2';
export interface LogQuery {
  vVin: string;
  nOperatorID: string;
  dBegin: string;
  dEnd: string;
  vQueryType: QueryType;
  /** The warehouse or outlet. */
  vStorageID: string;
  /** "0": one row for each vehicle; "1": one row for each scan. */
  vDetailSign: '0' | '1';
}
/** What was scanned of a vehicle. */
interface Scanned {
  /** @unconfirmed By which its single scans are asked for. */
  vVin: string;
  /** @unconfirmed How often it was scanned: more than once opens the single scans. */
  nCount: number;
  /** @unconfirmed What was done, in the words of the choice above the list; by it a lost booking is looked up. */
  vOprtTypeName: string;
  /** @unconfirmed Its model, who scanned it, and when. */
  vProductName: string;
  vOperator: string;
  dOprt: string;
}
export type LogRow = Told<Scanned>;

declare module '../../common/services' {
  interface Services {
    '/ScancodeAndCheck/GetVinFromQRCode': (code: { vQRCodeID: string }) => Data<{ vVin: string }>;
    '/ScancodeAndCheck/DealVehicleAfterScan': (scan: {
      nOperatorID: string;
      vVin: string;
      vOrgType: string;
      vImei: string;
      vDealFlag: DealFlag;
      vStorageID: string;
      vStorageCode: string;
      vPropertywh: string;
      vDealerCode: string;
      vPointCode: string;
      vPointID: string;
      vOprtLng?: number;
      vOprtLat?: number;
      isCheckReceivedeptSign: string;
      vCarLng: string;
      vCarLat: string;
      isCheckEFence: string;
    }) => Data<Booked>;
    '/ScancodeAndCheck/GetReceiveDeptNoSignList': (place: {
      vZorDealerId?: string;
      vBranchID?: string;
    }) => Rows<OpenReceipt>;
    '/ScancodeAndCheck/GetEvaluateItem': () => Data<{ evaluateItemList: AskedQuestion[] }>;
    '/ScancodeAndCheck/SaveEvaluateResult': (answers: {
      vWHjobno: string;
      vList: readonly AnsweredQuestion[];
    }) => Data<ReceiptStep>;
    '/ScancodeAndCheck/UploadEvaluateFile': (signature: Signed) => Data<ReceiptStep>;
    '/ScancodeAndCheck/WriteAppEvaluate': (rating: Rating) => Done;
    '/ScancodeAndCheck/GetOperteLog': (query: LogQuery) => Rows<Scanned>;
  }
}
