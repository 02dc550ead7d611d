import { type Signal, useSignal } from '@preact/signals';

/** A text in a list's row, to type in: it follows when the row gets another one. */
export function useRowText(text: string): Signal<string> {
  const typed = useSignal(text);
  if (typed.peek() !== text) typed.value = text;
  return typed;
}
