import { phone } from './phone';
import { readRecord, removeRecord, settings, writeRecord } from './settings';

/**
 * Photos and recordings that a service does not have yet. They stay on the phone, under the record that they belong to,
 * until they have been sent, also when the screen or the app is closed meanwhile.
 */
export function unsentOf<T extends { path: string }>(owner: string) {
  const key = `${settings.SystemCode}.Unsent.${owner}`;
  return {
    /** Without those whose files the user has cleared away. */
    async read(): Promise<T[]> {
      const all = readRecord<T[]>(key) ?? [];
      const there = await Promise.all(all.map(({ path }) => phone.files.kind(path)));
      return all.filter((_, at) => there[at] === 'file');
    },
    write: (all: T[]) => (all.length ? writeRecord(key, all) : removeRecord(key)),
  };
}
