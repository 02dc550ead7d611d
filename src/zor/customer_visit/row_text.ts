import { type Signal, useSignal } from '@preact/signals';

/** The text of an input field in a list. When the row gets another text, the field shows that one. */
export function useRowText(text: string): Signal<string> {
  const typed = useSignal(text);
  if (typed.peek() !== text) typed.value = text;
  return typed;
}
