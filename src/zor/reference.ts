import { type CallOptions, call } from '../common/requests';
import { writeRecord } from '../common/settings';
import { vinTyping } from '../common/vin';
import { entriesOf } from '../common/widgets/entries';
import type { Office, Warehouse } from './services';

/** What all of field sales looks up: warehouses, offices with their dealers, VINs. */

/** The warehouses of a field-sales user; nothing when they could not be had, which has been shown. */
export async function GetPersonRelWHInfo(zorUserID: string, options?: CallOptions): Promise<Warehouse[] | undefined> {
  const answer = await call(
    '/SysCommon/GetPersonRelWHInfo',
    { UserID: zorUserID },
    { checks: [[!zorUserID, '丢失参数zorUserID！']], ...options },
  );
  if (!answer.ok) return undefined;
  const { warehouse } = answer.reply.data ?? {};
  if (warehouse?.length) writeRecord('cache.storagelist_res', answer.reply);
  return warehouse ?? [];
}
/** Warehouses to choose from, each with its code behind its name. */
export const warehouseEntries = (warehouses: readonly Warehouse[]) =>
  entriesOf(warehouses, 'WHID', 'WHNAME').map((one) => ({ ...one, text: one.text + (one.WHCODE ?? '') }));

/** All offices with their dealers, or one of them. Out of sight: without an answer there is nothing to choose. */
export async function GetInstAndDealer(nOrgID?: string): Promise<Office[]> {
  const answer = await call('/SysCommon/GetInstAndDealer', nOrgID ? { nOrgID } : {}, {
    mask: false,
    failure: 'silent',
  });
  if (!answer.ok) return [];
  const { datalist, dealerlist } = answer.reply;
  // One office's dealers may come by themselves.
  return datalist ?? (dealerlist ? [{ norgid: nOrgID, vorgname: '', dealerlist }] : []);
}

/** The whole VIN that ends so, or "" when the service knows none; nothing when it could not be asked. */
export async function GetVinByEndVin(
  vEndVin: string,
  options: CallOptions = { failure: 'silent' },
): Promise<string | undefined> {
  const answer = await call(
    '/SysCommon/GetVinByEndVin',
    { vEndVin },
    { checks: [[!vEndVin, '丢失参数vEndVin！']], ...options },
  );
  return answer.ok ? (answer.reply.data?.VVin ?? '') : undefined;
}
export const vinField = (value: Parameters<typeof vinTyping>[0]) => vinTyping(value, (typed) => GetVinByEndVin(typed));
