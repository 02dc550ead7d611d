import { dictionary } from '../../common/dictionary';
import { phone } from '../../common/phone';
import { showFailure } from '../../common/requests';
import { readRecord, writeRecord } from '../../common/settings';
import type { PickItem } from '../pickers';

/** Which sales companies, product lines and areas a user may look at, as the service sent it. */
export interface Environment {
  VPX?: { NAME: string; VALUE: string; TYPE: string; VALUE2: string }[];
  /** Dealers get them with keys in small letters. */
  VCOMPANYFLAG?: { DATA_OPTIONS?: string; TEXT?: string; data_options?: string; text?: string }[];
  VAREA?: PickItem[];
  [field: string]: unknown;
}
interface UserRights {
  ID: string | number;
  NAME: string;
  PX_DATA: Environment;
}

/** Each user's last answer stays on the phone, so that the pickers need not ask again. */
const key = '$BI_PX_USERS';
const all = () => readRecord<UserRights[]>(key) ?? [];
const isOf = (id: string | number) => (entry: UserRights) => String(entry.ID) === String(id);

export function SetLocalStorage(entry: UserRights): true {
  const entries = all();
  const at = entries.findIndex(isOf(entry.ID));
  if (at < 0) entries.push(entry);
  else Object.assign(entries[at]!, { NAME: entry.NAME, PX_DATA: entry.PX_DATA });
  writeRecord(key, entries);
  return true;
}
/** Whether there was something to remove. */
export function NdeleteLocalStorage_PX_USER(id: string | number): boolean {
  const entries = all();
  const others = id ? entries.filter((entry) => !isOf(id)(entry)) : entries;
  if (others.length === entries.length) return false;
  if (others.length) writeRecord(key, others);
  else phone.store.set(key, '');
  return true;
}
export const GetUSERSET_LocalStorage_BY_USERID = (id: string | number): Partial<UserRights> =>
  (id && all().find(isOf(id))) || {};

/** The areas to choose from, the whole country first; none when they could not be had. */
export async function getJSONData_Area(): Promise<PickItem[]> {
  const areas = await dictionary('APP_DEALER_AREA', showFailure);
  if (!areas.length) return [];
  return [
    { data_options: '全国', text: '全国' },
    ...areas.map(({ VDICTCHILD, VDICTCHILDNAME }) => ({ data_options: VDICTCHILD, text: VDICTCHILDNAME })),
  ];
}
