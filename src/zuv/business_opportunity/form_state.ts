import { batch, effect, type Signal, signal } from '@preact/signals';
import { type Change, type FieldName, type Form, submitNames, watchedNames } from './record';

const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (Array.isArray(one) &&
    Array.isArray(other) &&
    one.length === other.length &&
    one.every((item, at) => item === other[at]));

/** The form with a signal for each field: a key typed redraws nothing but what shows this field. */
export function makeFormState(first: Form) {
  const fields = Object.fromEntries(Object.entries(first).map(([name, value]) => [name, signal(value)])) as {
    [N in FieldName]: Signal<Form[N]>;
  };
  /** False once the user has something to lose. */
  const saved = signal(true);
  let filling = false;

  const set = (change: Change) =>
    batch(() => {
      for (const [name, value] of Object.entries(change)) {
        const field = fields[name as FieldName] as Signal<unknown>;
        if (!isSame(field.peek(), value)) field.value = value;
      }
    });
  /** The same for what comes from the services by itself: nothing that the user would miss. */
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

  /** The form as it stands, for the rules. */
  const now = () => Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, field.peek()])) as Form;

  return { fields, saved, set, fill, now, onStep };
}
