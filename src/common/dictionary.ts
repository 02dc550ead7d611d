import { logDebug } from './log';
import { phone } from './phone';
import { CALL_URL_OK, type CallStatus, callAjaxService2, type Reply, unexplained } from './requests';
import type { Rows } from './services';
import { readJson, settings, writeRecord } from './settings';

/** An entry of a server dictionary. Services write code and name in one of two ways. */
export interface DictEntry {
  VDICTCHILD?: string;
  VDICTCHILDNAME?: string;
  vDictChild?: string;
  vDictChildName?: string;
  /** What the entry belongs to, such as the code on the level above or a customer's status. */
  vExtand?: string;
  vExtand1?: string;
}
/** After-sales service has fields of its own for code and name. */
type ListedEntry = DictEntry & { vCode?: string; vName?: string };
declare module './services' {
  interface Services {
    '/SysCommon/GetDictionaryByCode': (list: {
      vDict: string;
      vExtand?: string;
      vExtand1?: string;
    }) => Rows<ListedEntry>;
  }
}

/** The lists by their module and their code. */
type Cache = Record<string, Record<string, unknown>>;

function read(): Cache {
  const text = phone.store.get(settings.DictCacheKey);
  logDebug(`缓存中数据 ${text?.length ?? 0}`);
  return (text && readJson<Cache>(text)) || {};
}
/** Reads afresh just before it writes, so that lists which came in the meantime stay. */
function change(update: (lists: Record<string, unknown>) => Record<string, unknown>): void {
  const cache = read();
  writeRecord(settings.DictCacheKey, { ...cache, [settings.SystemCode]: update(cache[settings.SystemCode] ?? {}) });
}

/** A list that the phone has already. */
export const keptDict = <T = DictEntry>(code: string) => read()[settings.SystemCode]?.[code] as T[] | undefined;

interface DictOptions {
  /** @outside false: asks the service also for a list that the phone has. */
  userCache?: boolean;
  /** false: no busy mask, so the user can go on meanwhile. */
  mask?: boolean;
}
/**
 * @outside The lists of choices that the services define, fetched once by their code and kept per module. Status 1 is a
 * number for a list that was there, and a text for one that has come.
 */
export function getDictWithCache<T = DictEntry>(
  code: string,
  options: DictOptions | null | undefined,
  callback: (list: T[] | { message?: string }, status: CallStatus | '0' | '1') => void,
): void {
  const kept = options?.userCache === false ? undefined : keptDict<T>(code);
  if (kept) {
    logDebug(`数据字典${code}已经存在`);
    return callback(kept, CALL_URL_OK);
  }
  const received = (reply: Reply, status: CallStatus) => {
    // A service may also answer with nothing.
    if (status !== CALL_URL_OK || String(reply?.status) !== '1') return callback({ message: reply?.message }, '0');
    setDictToCache(code, reply.datalist);
    callback(reply.datalist, '1');
  };
  callAjaxService2({
    url: '/SysCommon/GetDictionaryByCode',
    data: { vDict: code, vExtand: '', vExtand1: '' },
    callback: received,
    showmask: options?.mask,
  });
}

export const setDictToCache = (code: string, list: unknown) => change((lists) => ({ ...lists, [code]: list }));
export const clearLocalCacheDict = () => change(() => ({}));

/** A dictionary as a plain list. When it can't be had, the list is empty and `failed` gets the reason. */
export const dictionary = <T = DictEntry>(
  code: string,
  failed: (text: string) => void = () => {},
  options?: DictOptions,
): Promise<T[]> =>
  new Promise((done) =>
    getDictWithCache<T>(code, options, (list, status) => {
      if (String(status) === '1') return done((list as T[] | undefined) ?? []);
      failed((list as { message?: string }).message || unexplained);
      done([]);
    }),
  );
