import { effect } from '@preact/signals';
import { getUserInfo } from '../../common/settings';
import { formDraft } from '../../common/ui/draft';
import { makeFields } from '../../common/ui/fields';
import { type Change, identityNames, newForm, submitNames, watchedNames } from './record';

/** The opportunity that this window edits. */
const form = makeFields(newForm(getUserInfo(), new Date()));
export const { fields, now } = form;
/** Services say nothing where they know nothing; the form's rules read texts. */
export const set = (change: Change) =>
  form.set(Object.fromEntries(Object.entries(change).map(([name, value]) => [name, value ?? ''])));

export const draft = formDraft(fields, identityNames);
/** Sets what comes from the services by itself: nothing that the user would miss. */
export const fill = (change: Change) => draft.fill(() => set(change));
/** The user has something to lose. */
export function isUnsaved(): boolean {
  const typed = draft.typed();
  return watchedNames.some((name) => name in typed);
}

/** Tells once of all that one step has changed in the record: one reply, one tap, one key. */
export function onStep(tell: () => void): void {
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
