import { type CallOptions, call } from '../requests';
import type { ReplyTo } from '../services';
import { findIn, newRow } from '../ui/submit';
import type { Column } from './certificates';

/** The certificates of one type under one number. The service is asked in capitals, as the list's search does. */
export const certificatesLike = ({ vCol01 = '', vCol06 = '' }: Record<Column, string>, quiet: CallOptions) =>
  findIn(
    call('/OCR/GetCertList', { vSelect: vCol06.toUpperCase(), OpenType: vCol01, rows: 20, page: 1 }, quiet),
    ({ datalist }) => datalist,
  );

/** Finds out whether a new certificate was stored when the answer to the save is lost. */
export const newCertificate = (record: Record<Column, string>) =>
  newRow(
    (quiet: CallOptions) => certificatesLike(record, quiet),
    'pkey',
    record,
    ({ pkey, vNumber }): ReplyTo<'/OCR/SaveCertInfo'> => ({ data: { PKEY: pkey, vNumber } }),
  );
