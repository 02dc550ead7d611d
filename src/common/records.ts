import { phone } from './phone';

/** Reads a JSON text; undefined when the text isn't JSON. */
export function readJson<T>(text: string): T | undefined {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
/** A record that all screens share, or nothing when none is stored or it can't be read. */
export function readRecord<T>(key: string): T | null {
  const text = phone.store.get(key);
  return (text ? readJson<T>(text) : null) ?? null;
}
export const writeRecord = (key: string, value: unknown) => phone.store.set(key, JSON.stringify(value ?? null));
export const removeRecord = (key: string) => phone.store.remove(key);
