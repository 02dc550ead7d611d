import { type CallOptions, call } from '../../common/requests';
import { dealerScope } from '../user';
import type { InvoiceRow } from './services';

/** One thing that an invoice charges for. Visits may use as many of it as were bought. */
export interface InvoiceItem {
  SONID: string;
  VITEMNAME: string;
  NPRICE: number;
  NQTY: number;
  /** How many all visits together have used. */
  USEDNQTY: number;
}
export interface Invoice {
  ID: string;
  VINVOICENO: string;
  NINVOICEAMT?: string;
  DINVOICE?: string;
  INVITEM: InvoiceItem[];
}
/** How many have been used of each item, by its id. */
export type Used = Readonly<Record<string, number>>;

/** @outside The service's rows, one for each item, as invoices with their items. */
export function formatJson(rows: readonly InvoiceRow[]): Invoice[] {
  const invoices = new Map<string, Invoice>();
  for (const row of rows) {
    const { ID = '', VINVOICENO = '', NINVOICEAMT, DINVOICE, SONID = '', VITEMNAME = '' } = row;
    const invoice = invoices.get(VINVOICENO) ?? { ID, VINVOICENO, NINVOICEAMT, DINVOICE, INVITEM: [] };
    invoice.INVITEM.push({
      SONID,
      VITEMNAME,
      NPRICE: Number(row.NPRICE ?? 0),
      NQTY: Number(row.NQTY ?? 0),
      USEDNQTY: Number(row.USEDNQTY ?? 0),
    });
    invoices.set(VINVOICENO, invoice);
  }
  return [...invoices.values()];
}

/** The invoices of the user's dealers that a visit of this kind may be charged to. */
export function getInvoices(vInvoiceNo: string, vactivitylevel: string, options?: CallOptions) {
  const { dealerId, role } = dealerScope();
  return call('/CustomerVisit/GetInvoice', { vInvoiceNo, vDealerId: dealerId, orgtype: role, vactivitylevel }, options);
}

/** What the picker sends back: the chosen item, and all invoices and used quantities that it has read. */
export interface PickedItem {
  vInvoice: string;
  vSonID: string;
  vItemName: string;
  vPrice: number;
  vAmt: number;
  /** @outside */
  vNqty: number;
  publicDataList: Used;
  oldInvinceList: readonly Invoice[];
}
