import { effect, signal } from '@preact/signals';
import { makeFields } from '../../common/ui/fields';
import { type Change, type FieldName, type Form, submitNames, watchedNames } from './record';

/** The opportunity's fields, and who wants to know when they change. */
export function makeFormState(first: Form) {
  const { fields, set: take, now } = makeFields(first);
  /** Services say null where they know nothing; the form's rules read texts. */
  const set = (change: Change) =>
    take(Object.fromEntries(Object.entries(change).map(([name, value]) => [name, value ?? ''])));
  /** False once the user has something to lose. */
  const saved = signal(true);
  let filling = false;

  /** Sets what comes from the services by itself: nothing that the user would miss. */
  const fill = (change: Change) => {
    filling = true;
    set(change);
    filling = false;
  };

  const watch = (names: readonly FieldName[], changed: () => void) => {
    let begun = false;
    effect(() => {
      for (const name of names) fields[name].value;
      if (begun) changed();
      begun = true;
    });
  };
  watch(watchedNames, () => {
    if (!filling) saved.value = false;
  });

  /** Tells once of all that one step has changed in the record: one reply, one tap, one key. */
  const onStep = (tell: () => void) => {
    let told = true;
    watch(submitNames, () => {
      if (!told) return;
      told = false;
      queueMicrotask(() => {
        told = true;
        tell();
      });
    });
  };

  return { fields, saved, set, fill, now, onStep };
}
