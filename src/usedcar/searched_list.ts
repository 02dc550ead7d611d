import { signal } from '@preact/signals';
import type { Answer, Reply } from '../common/requests';
import { pagedList } from '../common/ui/list';

interface SearchedSource<Row> {
  fetch: (text: string, page: number) => Promise<Answer<Reply>>;
  read?: (reply: Reply) => Row[] | undefined;
  ended?: (reply: Reply, page: number, held: number) => boolean;
}
/** A list of the module, twenty rows a page, with the text that it is searched by. */
export function searchedList<Row>({ fetch, ...source }: SearchedSource<Row>) {
  const text = signal('');
  /** What the pages belong to: text that was typed since waits for the next search. */
  let asked = '';
  const list = pagedList<Row>({ ...source, size: 20, fetch: (page) => fetch(asked, page) });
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
/** Ends a list whose replies tell how many rows there are in all. */
export const endsAtTotal = ({ data }: Reply, _page: number, held: number) => held >= Number(data?.totalnum ?? 0);

/** A list's title with how many trucks there are in all, once that is known. */
export const counted = (title: string, count: string | number | undefined) => title + (count ? `（${count}辆）` : '');
