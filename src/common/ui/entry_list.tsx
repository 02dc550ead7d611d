import './sheets.css';
import { type Signal, useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { Entry } from './entries';
import { Empty, Failed, Waiting } from './pieces';

/** @outside Remembers in `data-off` how far its list was scrolled: 0 at the top, negative further down. */
export type Trigger = Pick<HTMLElement, 'dataset'>;

interface Props<T extends Entry> {
  /** What the user chooses here; screen readers read it aloud. */
  name?: string;
  /** Missing while the entries are still loading. */
  entries?: readonly T[];
  /** Given when the entries could not be loaded: loads them again. */
  onRetry?: () => unknown;
  isChosen: (entry: T) => boolean;
  /** `off`: how far the list is scrolled. */
  onTap: (entry: T, off: string) => void;
  /** Where the list opens; without it, at the first chosen entry. */
  off?: string;
  many?: boolean;
}
/** Entries in a list that scrolls; arrows tell that more lie above or below. */
export function EntryList<T extends Entry>({ name, entries, onRetry, isChosen, onTap, off, many }: Props<T>) {
  const list = useRef<HTMLDivElement>(null);
  const above = useSignal(false);
  const below = useSignal(false);
  const look = () => {
    const { scrollTop, scrollHeight, clientHeight } = list.current!;
    above.value = scrollTop > 0;
    below.value = scrollTop + clientHeight < scrollHeight - 1;
  };
  useLayoutEffect(() => {
    const area = list.current!;
    const chosen = area.querySelector<HTMLElement>('.sui-active');
    const middle = chosen ? chosen.offsetTop - (area.clientHeight - chosen.offsetHeight) / 2 : 0;
    area.scrollTop = off ? -Number(off) : middle;
    look();
  }, [entries]);
  const item = (entry: T) => (
    <button
      key={entry.code}
      type="button"
      role="option"
      class={`sui-poppicker-item ${isChosen(entry) ? 'sui-active' : ''}`}
      aria-selected={isChosen(entry)}
      // @outside
      data-options={entry.code}
      onClick={() => onTap(entry, `${-list.current!.scrollTop}`)}
    >
      <span>{entry.text}</span>
    </button>
  );
  return (
    <div class="sui-pop-scroll-wrapper">
      <div
        ref={list}
        class={`sui-poppicker-list ${many ? 'is-many' : ''}`}
        role="listbox"
        aria-label={name}
        aria-multiselectable={many}
        onScroll={look}
      >
        {entries?.map(item)}
        {onRetry ? <Failed onRetry={onRetry} /> : !entries ? <Waiting /> : !entries.length && <Empty />}
      </div>
      <Arrow way="up" shown={above} />
      <Arrow way="down" shown={below} />
    </div>
  );
}

const Arrow = ({ way, shown }: { way: 'up' | 'down'; shown: Signal<boolean> }) => (
  <div class={`sui-arrow-wrapper sui-arrow-${way} ${shown.value ? 'sui-active' : ''}`} aria-hidden="true">
    <span class="sui-arrow" />
  </div>
);
