import { signal } from '@preact/signals';
import type { Answer, Reply } from '../requests';
import { pagedList } from './list';

interface SearchedSource<Row> extends Omit<Parameters<typeof pagedList<Row>>[0], 'fetch' | 'size'> {
  fetch: (text: string, page: number) => Promise<Answer<Reply>>;
  /** Rows in a full page, 20 as a rule. */
  size?: number;
  /** What stands in the field to begin with. */
  start?: string;
}
/** A list with the text that it is searched by. */
export function searchedList<Row>({ fetch, start = '', size = 20, ...source }: SearchedSource<Row>) {
  const text = signal(start);
  /** What the pages belong to: text that was typed since waits for the next search. */
  let asked = start;
  const list = pagedList<Row>({ ...source, size, fetch: (page) => fetch(asked, page) });
  const ask = (how: 'refresh' | 'restart') => () => {
    asked = text.value;
    list[how]();
  };
  return {
    text,
    list,
    /** The rows stay until the new ones are there. */
    search: ask('refresh'),
    /** For rows of another kind: the old ones go at once. */
    change: ask('restart'),
  };
}
