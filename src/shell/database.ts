/** The browser's database: files by path, and secrets that only this browser can read. */
export type Table = 'files' | 'secrets';
export interface Database {
  get<T>(table: Table, key: string): Promise<T | undefined>;
  set(table: Table, key: string, value: unknown): Promise<void>;
  remove(table: Table, ...keys: string[]): Promise<void>;
  /** The keys that begin so. */
  keys(table: Table, start?: string): Promise<string[]>;
}

const done = <T>(request: IDBRequest<T>) =>
  new Promise<T>((answer, fail) => {
    request.onsuccess = () => answer(request.result);
    request.onerror = () => fail(request.error);
  });

export function openDatabase(name: string): Database {
  const opening = indexedDB.open(`workbench-${name}`, 1);
  opening.onupgradeneeded = () => {
    opening.result.createObjectStore('files');
    opening.result.createObjectStore('secrets');
  };
  const opened = done(opening);
  opened.catch(() => {});
  const table = async (name: Table, mode: IDBTransactionMode) =>
    (await opened).transaction(name, mode).objectStore(name);
  /** What was written counts only when the whole transaction stands. */
  const write = async (name: Table, change: (store: IDBObjectStore) => void) => {
    const store = await table(name, 'readwrite');
    change(store);
    await new Promise<void>((answer, fail) => {
      store.transaction.oncomplete = () => answer();
      store.transaction.onabort = store.transaction.onerror = () => fail(store.transaction.error);
    });
  };
  return {
    get: async (name, key) => done((await table(name, 'readonly')).get(key)),
    set: (name, key, value) => write(name, (store) => store.put(value, key)),
    remove: (name, ...keys) =>
      write(name, (store) => {
        for (const key of keys) store.delete(key);
      }),
    keys: async (name, start = '') =>
      (await done((await table(name, 'readonly')).getAllKeys(IDBKeyRange.bound(start, `${start}\uffff`)))) as string[],
  };
}
