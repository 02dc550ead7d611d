import type { Done, Rows, Told } from '../../common/services';
import type { Operator, Requested } from '../services';

/** A document as the lists and the details have it. A detail may have several records, one for each of its vehicles. */
interface StoredDocument extends Requested {
  /** @unconfirmed The sum of the whole document. All amounts are in yuan. */
  NAMT: number;
  /** @unconfirmed The vehicle. */
  VVIN?: string;
  /** @unconfirmed Its price. */
  NPRICE: number;
  NPLANQTY?: number;
  /** Only pre-orders have a product id and a planned day. */
  NPRODUCTID?: string;
  DFIRSTPLANDATE?: string;
  /** @unconfirmed By how much a price is cut. */
  NREDUCTIONAMT?: number;
  /** @unconfirmed What has been paid for a vehicle that is released. */
  NPAIDAMT?: number;
  /** @unconfirmed When it was paid. */
  DPAID?: string;
  /** @unconfirmed When a monitored vehicle came into stock. */
  DSTOCKIN?: string;
  /** @unconfirmed Who monitors it. */
  VMONITORNAME?: string;
  /** @unconfirmed Who gives a vehicle away. */
  VOUTDEALERNAME?: string;
}
export type DocumentRecord = Told<StoredDocument>;

interface Search extends Operator {
  /** @outside The same for all documents, the approved ones too. */
  V_STATES: 10;
}
type List = (search: Search & { V_YM?: string }) => Rows<StoredDocument>;
type Detail = (document: Search & { V_ID: string }) => Rows<StoredDocument>;
type Decision = (
  decision: Operator & {
    N_DOCID?: string;
    P_NPRODUCTID?: string;
    P_DTSTAMP?: string;
    P_STEP_ID: string;
    /** "0": approved; "1": the approval is taken back. */
    P_FX: '0' | '1';
    P_NUM?: string;
    P_DSCHEDULE?: string;
    P_VREMAKR: string;
  },
) => Done;

declare module '../../common/services' {
  interface Services {
    '/ZRXService/getPreOrders': List;
    '/ZRXService/getPreOrdersById': Detail;
    '/ZRXService/auditOrCancelOrder': Decision;

    '/ZRXService/getReductionList': List;
    '/ZRXService/getReductionById': Detail;
    '/ZRXService/AuditOrCancelReduction': Decision;

    '/ZRXService/getJiankongcheTicheList': List;
    '/ZRXService/getJiankongcheTicheById': Detail;
    '/ZRXService/auditOrCancelJiankongcheTiche': Decision;

    '/ZRXService/getCashExtractionList': List;
    '/ZRXService/getCashExtractionById': Detail;
    '/ZRXService/auditOrCancelCashExtraction': Decision;

    '/ZRXService/getStockTransferList': List;
    '/ZRXService/getStockTransferById': Detail;
    '/ZRXService/auditOrCancelStockTransfer': Decision;
  }
}
