import { expect, test, vi } from 'vitest';
import { dialogs } from './dialogs';
import { makeStore } from './store';

test('a full phone forgets what can be fetched again, then remembers what is written until the app ends', () => {
  let room = 1;
  const browser = {
    getItem(this: Record<string, string>, key: string) {
      return this[key] ?? null;
    },
    setItem(this: Record<string, string>, key: string, text: string) {
      if (Object.keys(this).length >= room) throw new DOMException('full', 'QuotaExceededError');
      this[key] = text;
    },
    removeItem(this: Record<string, string>, key: string) {
      delete this[key];
    },
  };
  // Only what is stored is a key of the new object itself; the routines are inherited.
  vi.stubGlobal('localStorage', Object.create(browser));
  const warned = vi.spyOn(dialogs, 'alert').mockResolvedValue();
  const store = makeStore('dealer');
  store.set('DictCache', 'lists');
  store.set('UserInfo', 'one');
  expect([store.keys(), warned.mock.calls]).toEqual([['UserInfo'], []]);
  room = 0;
  store.set('UserInfo', 'two');
  store.set('Draft', 'typed');
  expect([store.get('UserInfo'), store.get('Draft')]).toEqual(['two', 'typed']);
  expect(warned).toHaveBeenCalledOnce();
  for (const key of store.keys()) store.remove(key);
  expect(store.keys()).toEqual([]);
});
