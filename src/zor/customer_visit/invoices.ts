import { call, type ShowFailure } from '../../common/requests';
import { dealerScope } from '../user';

interface InvoiceHead {
  ID: string;
  VINVOICENO: string;
  NINVOICEAMT: number;
  DINVOICE: string;
}
/** One thing that an invoice charges for. Visits may use as many of it as were bought. */
export interface InvoiceItem {
  SONID: string;
  VITEMNAME: string;
  NPRICE: number;
  NQTY: number;
  NAMT: number;
  /** How many all visits together have used. */
  USEDNQTY: number;
}
export interface Invoice extends InvoiceHead {
  INVITEM: InvoiceItem[];
}
/** How many have been used of each item, by its id. */
export type Used = Readonly<Record<string, number>>;

/** The service's rows, one for each item, as invoices with their items. */
export function formatJson(rows: readonly (InvoiceHead & InvoiceItem)[]): Invoice[] {
  const invoices = new Map<string, Invoice>();
  for (const { ID, VINVOICENO, NINVOICEAMT, DINVOICE, ...item } of rows) {
    const invoice = invoices.get(VINVOICENO) ?? { ID, VINVOICENO, NINVOICEAMT, DINVOICE, INVITEM: [] };
    invoice.INVITEM.push(item);
    invoices.set(VINVOICENO, invoice);
  }
  return [...invoices.values()];
}

/** The invoices of the user's dealers that a visit of this kind may be charged to. */
export function getInvoices(vInvoiceNo: string, vactivitylevel: string, failure?: ShowFailure) {
  const { dealerId, role } = dealerScope();
  return call(
    '/CustomerVisit/GetInvoice',
    { vInvoiceNo, vDealerId: dealerId, orgtype: role, vactivitylevel },
    { failure },
  );
}

/** What the picker answers: the chosen item, and what it knows of all of them by then. */
export interface PickedItem {
  vInvoice: string;
  vSonID: string;
  vItemName: string;
  vPrice: number;
  vAmt: number;
  vNqty: number;
  publicDataList: Used;
  oldInvinceList: readonly Invoice[];
}
