import { effect } from '@preact/signals';
import { getUserInfo } from '../../common/settings';
import { makeFields } from '../../common/ui/fields';
import { type Change, type FieldName, newForm, submitNames, watchedNames } from './record';

/** The opportunity that this window edits. */
const form = makeFields(newForm(getUserInfo(), new Date()));
export const { fields, now } = form;
/** Services say nothing where they know nothing; the form's rules read texts. */
export const set = (change: Change) =>
  form.set(Object.fromEntries(Object.entries(change).map(([name, value]) => [name, value ?? ''])));

/** The form without what the user has changed since. */
let known: Change = now();
export const keep = (change: Change) => {
  known = { ...known, ...change };
};
/** Sets what comes from the services by itself: nothing that the user would miss. */
export function fill(change: Change) {
  set(change);
  keep(change);
}
/** What the service does not have yet. Compared as text: lists come anew, and a typed number is text. */
export const typed = (): Change =>
  Object.fromEntries(
    Object.entries(now()).filter(([name, value]) => String(value) !== String(known[name as FieldName] ?? '')),
  );
/** The user has something to lose. */
export function isUnsaved(): boolean {
  const mine = typed();
  return watchedNames.some((name) => name in mine);
}

/** Tells once of all that one step has changed in the record: one reply, one tap, one key. */
export function onStep(tell: () => void): void {
  // The first run only listens.
  let isWaiting = true;
  effect(() => {
    for (const name of submitNames) fields[name].value;
    if (isWaiting) return;
    isWaiting = true;
    queueMicrotask(() => {
      isWaiting = false;
      tell();
    });
  });
  isWaiting = false;
}
