import type { Credentials, Store } from '../phone/phone';
import type { Database } from './database';
import { warnOfLoss } from './room';

/** Lists that can be fetched again: they are deleted first when room is needed. */
const isSpare = (key: string) => key.endsWith(':DictCache');

/** What the browser has no room for is remembered as long as the app stays open. */
const remembered = new Map<string, string>();
function keep(key: string, text: string): boolean {
  try {
    localStorage.setItem(key, text);
    return true;
  } catch {
    return false;
  }
}

/** The browser's own records, which both editions share. */
export const records = {
  get: (key: string) => remembered.get(key) ?? localStorage.getItem(key),
  set(key: string, text: string) {
    remembered.delete(key);
    if (keep(key, text)) return;
    for (const spare of Object.keys(localStorage).filter(isSpare)) localStorage.removeItem(spare);
    if (keep(key, text)) return;
    remembered.set(key, text);
    if (!isSpare(key)) warnOfLoss();
  },
  remove(key: string) {
    remembered.delete(key);
    localStorage.removeItem(key);
  },
  keys: () => [...new Set([...Object.keys(localStorage), ...remembered.keys()])],
};

/** A browser that is set to forbid cookies keeps no records either: even asking for them throws. */
export function mayKeep(): boolean {
  try {
    return !!localStorage;
  } catch {
    return false;
  }
}

export function makeStore(edition: string): Store {
  const own = `${edition}:`;
  return {
    get: (key) => records.get(own + key),
    set: (key, text) => records.set(own + key, text),
    remove: (key) => records.remove(own + key),
    keys: () =>
      records
        .keys()
        .filter((key) => key.startsWith(own))
        .map((key) => key.slice(own.length)),
  };
}

/**
 * A phone that is short of room may delete an app's records while the app is out of sight. The app then starts anew.
 */
export function watchRecords(): void {
  let had = false;
  document.addEventListener('visibilitychange', () => {
    if (document.hidden) had = localStorage.length > 0;
    else if (had && !localStorage.length) location.reload();
  });
}

/** Where a secret lies. The key to them all lies under "key", which no secret can take. */
const placeOf = (name: string) => `of ${name}`;

/**
 * Secrets lie encrypted, under a key that the browser keeps and gives to nobody. Where it has no such keys (a page that
 * came without encryption), a secret is remembered only as long as the page stays open.
 */
export function makeCredentials(database: Database): Credentials {
  const here = new Map<string, string>();
  const cipher: SubtleCrypto | undefined = crypto.subtle;
  const ownKey = async () => {
    const kept = await database.get<CryptoKey>('secrets', 'key');
    if (kept) return kept;
    const made = await cipher.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt']);
    await database.set('secrets', 'key', made);
    return made;
  };
  return {
    async get(name) {
      if (here.has(name)) return here.get(name)!;
      const kept =
        cipher && (await database.get<{ iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }>('secrets', placeOf(name)));
      if (!kept) return null;
      const plain = await cipher.decrypt({ name: 'AES-GCM', iv: kept.iv }, await ownKey(), kept.data);
      return new TextDecoder().decode(plain);
    },
    async set(name, secret) {
      here.set(name, secret);
      if (!cipher) return;
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const data = await cipher.encrypt({ name: 'AES-GCM', iv }, await ownKey(), new TextEncoder().encode(secret));
      await database.set('secrets', placeOf(name), { iv, data });
    },
    async remove(name) {
      here.delete(name);
      await database.remove('secrets', placeOf(name));
    },
  };
}
