import { getDictWithCache } from '../../common/dictionary';
import { phone } from '../../common/phone';
import { showFailure } from '../../common/requests';
import { readRecord, writeRecord } from '../../common/settings';
import type { PickItem } from '../pickers';
import type { Environment } from './services';

interface UserRights {
  ID: string | number;
  NAME: string;
  /** What the user may look at, as the service sent it. */
  PX_DATA: Environment;
}

/** Each user's last answer stays on the phone. @outside Our own screens always ask anew. */
const key = '$BI_PX_USERS';
const all = () => readRecord<UserRights[]>(key) ?? [];
const isOf = (id: string | number) => (entry: UserRights) => String(entry.ID) === String(id);

/** @outside We have no use for its `true`. */
export function SetLocalStorage({ ID, NAME, PX_DATA }: UserRights): true {
  const entries = all();
  const own = entries.find(isOf(ID));
  if (own) Object.assign(own, { NAME, PX_DATA });
  else entries.push({ ID, NAME, PX_DATA });
  writeRecord(key, entries);
  return true;
}
/**
 * Removes the entries that don't stay, and says whether there were any.
 * @outside When none is left, an empty text is stored.
 */
function keepOnly(stays: (entry: UserRights, at: number) => boolean) {
  const entries = all();
  const others = entries.filter(stays);
  if (others.length === entries.length) return false;
  phone.store.set(key, others.length ? JSON.stringify(others) : '');
  return true;
}
export const NdeleteLocalStorage_PX_USER = (id: string | number) => !!id && keepOnly((entry) => !isOf(id)(entry));
/** @outside Only the first of the user's entries. */
export const deleteLocalStorage_PX_USER = (id: string | number) => {
  const first = all().findIndex(isOf(id));
  return !!id && keepOnly((_entry, at) => at !== first);
};
/** @outside */
export const GetUSERSET_LocalStorage_BY_USERID = (id: string | number): Partial<UserRights> =>
  (id && all().find(isOf(id))) || {};

/** @outside The areas to choose from, the whole country first. The list is empty until they are there. */
export function getJSONData_Area(): PickItem[] {
  const areas: PickItem[] = [];
  getDictWithCache('APP_DEALER_AREA', null, (list, status) => {
    // A good answer may lack its list.
    if (!Array.isArray(list)) return String(status) === '1' ? undefined : showFailure(list.message ?? '');
    if (list.length) areas.push({ data_options: '全国', text: '全国' });
    for (const { VDICTCHILD = '', VDICTCHILDNAME = '' } of list)
      areas.push({ data_options: VDICTCHILD, text: VDICTCHILDNAME });
  });
  return areas;
}
