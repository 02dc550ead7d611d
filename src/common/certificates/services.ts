import type { Data, Done, Rows, Told } from '../services';
import type { Column } from './certificates';

/** A certificate with the pictures that belong to it. */
interface StoredCertificate extends Record<Column, string> {
  pkey: string;
  vNumber: string;
  /** The photo, its record and its time; an ID card has the same once more for its back. */
  ID: string;
  NMAINID: string;
  dCreate: string;
  IDBk: string;
  NMAINIDBk: string;
  dCreateBk: string;
}
export type Certificate = Told<StoredCertificate>;

interface NewCertificate extends Record<Column, string> {
  /** @unconfirmed The pictures, of the newer screens. A side that was not photographed is left out. */
  vFileData?: string[];
  vClass?: string[];
}

declare module '../services' {
  interface Services {
    '/OCR/GetCertList': (search: {
      vSelect: string;
      OpenType: string;
      rows: number;
      page: number;
    }) => Rows<StoredCertificate>;
    '/OCR/SaveCertInfo': (certificate: NewCertificate) => Data<{ PKEY: string; vNumber: string }>;
    '/OCR/DeleteCert': (certificate: { pkey: string; vClass: string; vClass2: string }) => Done;
    '/OCR/GetCertInfoByCertNo': (certificate: {
      vCertificateType: string;
      vCertificateNo: string;
    }) => Data<Partial<StoredCertificate>>;
  }
}
