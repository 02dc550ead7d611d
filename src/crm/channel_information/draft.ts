import { signal } from '@preact/signals';

/** A value that the user may change. What comes from the service takes its place only when he has not, or has sent it. */
export function makeDraft<T>(first: T) {
  const value = signal(first);
  let stored = first;
  return {
    value,
    show(fresh: T) {
      if (value.peek() === stored) value.value = fresh;
      stored = fresh;
    },
    sent() {
      stored = value.peek();
    },
  };
}
