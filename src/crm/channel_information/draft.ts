import { signal } from '@preact/signals';

/** A value that the user may change. What comes from the service takes its place only when he has not, or has sent it. */
export function makeDraft<T>(first: T) {
  const value = signal(first);
  const stored = signal(first);
  return {
    value,
    isChanged: () => value.value !== stored.value,
    show(fresh: T) {
      if (value.peek() === stored.peek()) value.value = fresh;
      stored.value = fresh;
    },
    sent() {
      stored.value = value.peek();
    },
    drop() {
      value.value = stored.peek();
    },
  };
}
