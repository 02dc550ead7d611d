import { call } from '../../common/requests';
import { asReceived } from '../../common/services';
import { dictEntries, type Entry, entriesOf } from '../../common/ui/entries';
import type { Options } from '../../common/ui/options_row';
import type { ToldSaleType } from './services';

export type SaleType = ToldSaleType & Entry;

/** Dictionaries that may change between two openings, so the phone doesn't keep them. */
export const freshDictionary = (vDict: string) => async () => {
  const answer = await call('/SysCommon/GetDictionaryByCode', { vDict }, { failure: 'toast' });
  return answer.ok ? dictEntries(answer.reply.datalist ?? []) : undefined;
};
export const transportTypes = freshDictionary('SVCTCOTRANSPORTTYPE');

export async function GetTCOSaleTypeList(): Promise<SaleType[] | undefined> {
  const answer = await call('/TCO/GetTCOSaleTypeList', {}, { failure: 'toast' });
  // The record stores the type's id as the service sent it, as a number or as text.
  return answer.ok ? entriesOf(answer.reply.datalist?.map(asReceived), 'ID', 'VTCOSALETYPENAME') : undefined;
}

/** The entries for a row that offers such a list. If the list could not be read before, it is read again. */
export const offered =
  <T extends Entry>({ entries, load }: Options<T>) =>
  async () => {
    if (!entries.peek()) await load();
    return entries.peek();
  };
