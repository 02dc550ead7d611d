import { signal } from '@preact/signals';
import { ChevronLeft, X } from 'lucide-preact';
import { phone } from '../phone';
import type { Entry } from './entries';
import { EntryList } from './entry_list';
import { Button, IconButton } from './pieces';
import { openSheet } from './sheet';

interface TabSheetProps<T extends Entry> {
  title?: string;
  tabs: { text: string; isChosen?: boolean }[];
  now: number;
  onTab: (tab: number) => void;
  list: { entries?: readonly T[]; onRetry?: () => unknown };
  isChosen: (entry: T) => boolean;
  onTap: (entry: T, off: string) => void;
  off?: string;
  hide: () => void;
  btnback?: boolean;
  foot?: { confirm: () => void; reset: () => void };
}
/** A sheet with a list behind each tab. */
const TabSheet = <T extends Entry>({
  title,
  tabs,
  now,
  onTab,
  list,
  hide,
  btnback,
  foot,
  ...rest
}: TabSheetProps<T>) => (
  <div class="sui-linkage-poppicker">
    <header>
      {btnback ? <IconButton icon={ChevronLeft} label="返回" onTap={hide} /> : <span />}
      <h2>{title}</h2>
      <IconButton icon={X} label="关闭" onTap={hide} />
    </header>
    <div class="tabs" role="tablist">
      {tabs.map(({ text, isChosen }, tab) => (
        <button
          key={tab}
          type="button"
          role="tab"
          aria-selected={tab === now}
          class={`sui-nav-item ${isChosen ? 'sui-status' : ''}`}
          onClick={() => onTab(tab)}
        >
          {text}
        </button>
      ))}
    </div>
    <EntryList key={list} name={tabs[now]?.text} entries={list.entries} onRetry={list.onRetry} {...rest} />
    {foot && (
      <footer class="sui-pop-btn">
        <Button onTap={foot.reset}>重置</Button>
        <Button kind="main" onTap={foot.confirm}>
          确定
        </Button>
      </footer>
    )}
  </div>
);

type Entries<T> = readonly T[] | undefined;
interface Levels<T extends Entry> {
  title?: string;
  /** The levels' names, such as 省份 and 城市. */
  tabs: readonly string[];
  /** The entries below a choice; those of the first level for an empty path. */
  next: (path: T[]) => Entries<T> | Promise<Entries<T>>;
  /** What is chosen at first, level by level. */
  chosen?: readonly T[];
  /** Shows buttons to confirm and to reset. Without them a choice that has nothing below it closes the sheet. */
  btnfoot?: boolean;
  /** @outside Shows an arrow too, which closes the sheet as the cross does. */
  btnback?: boolean;
}
/** The entries below a path. `onRetry` is given when they could not be loaded. */
interface LevelList<T> {
  above: T[];
  entries: Entries<T>;
  onRetry?: () => unknown;
}
interface LinkagePop<T extends Entry> extends Levels<T> {
  /** @outside false: a choice doesn't lead on to the next level. */
  slide?: boolean;
  confirm: (path: T[]) => unknown;
  /**
   * The user can only confirm with a choice on every level.
   * @outside A tap on a level too far ahead is then refused in other words.
   */
  whole?: boolean;
  /** Runs when the user has reset all levels; the sheet stays open. */
  btnReset?: () => unknown;
  /** Runs at every closing, with what is chosen by then. */
  out?: (path: T[]) => void;
}

/**
 * Linked levels, each a tab with a list of its own that depends on the choice before it. The returned function opens
 * the sheet, each time with what was chosen before and with the lists where they stood.
 */
export function linkagePop<T extends Entry>(options: LinkagePop<T>): () => void {
  const { title, tabs, next, slide = true, btnfoot, btnback, whole, confirm, btnReset, out } = options;
  const path = signal([...(options.chosen ?? [])]);
  const level = signal(Math.min(path.value.length, tabs.length - 1));
  /**
   * Each list remembers the path that it lies below. So a choice in it gives a whole path, even if the user has tapped
   * another entry on a level above in the meantime.
   */
  const lists = tabs.map(() => signal<LevelList<T>>({ above: [], entries: [] }));
  const offs: (string | undefined)[] = [];

  async function fill(above: T[]) {
    const list = lists[above.length];
    if (!list) return;
    const found = next(above);
    if (!(found instanceof Promise)) {
      list.value = { above, entries: found ?? [] };
      return;
    }
    const asked = { above, entries: undefined };
    list.value = asked;
    const entries = await found;
    if (list.value !== asked) return;
    list.value = entries ? { above, entries } : { above, entries: [], onRetry: () => fill(above) };
  }
  // The first level's list is filled at each opening.
  for (let at = 1; at <= path.value.length; at++) fill(path.value.slice(0, at));

  async function choose(entry: T, off: string, end: () => void) {
    const now = level.value;
    const chosen = [...lists[now]!.value.above, entry];
    path.value = chosen;
    // The lists on the levels below forget how far they were scrolled.
    offs.length = now;
    offs[now] = off;
    const filled = fill(chosen);
    if (slide && now + 1 < tabs.length) level.value = now + 1;
    await filled;
    const below = lists[now + 1]?.value;
    if (!btnfoot && path.value === chosen && !below?.onRetry && !below?.entries?.length) end();
  }
  function openTab(tab: number) {
    const missing = path.value.length;
    if (tab > missing && !lists[tab]!.value.entries?.length)
      phone.dialogs.toast(`${whole ? '请选择' : '请先选择'}${tabs[missing]}`);
    else level.value = tab;
  }
  function reset() {
    path.value = [];
    level.value = 0;
    offs.length = 0;
    for (const list of lists) list.value = { above: [], entries: [] };
    fill([]);
    btnReset?.();
  }

  return () => {
    let open = true;
    fill([]);
    openSheet(
      (hide) => {
        const now = level.value;
        const end = () => {
          const missing = path.value.length;
          if (whole && missing < tabs.length) return phone.dialogs.toast(`请选择${tabs[missing]}`);
          // The user may have closed the sheet while the entries below his choice were loading.
          if (open) confirm(path.value);
          hide();
        };
        return (
          <TabSheet
            title={title}
            tabs={tabs.map((text, tab) => ({ text: path.value[tab]?.text ?? text, isChosen: tab < path.value.length }))}
            now={now}
            onTab={openTab}
            list={lists[now]!.value}
            isChosen={({ code }) => code === path.value[now]?.code}
            onTap={(entry, off) => choose(entry, off, end)}
            off={offs[now]}
            hide={hide}
            btnback={btnback}
            foot={btnfoot ? { confirm: end, reset } : undefined}
          />
        );
      },
      () => {
        open = false;
        out?.(path.value);
      },
      { name: title },
    );
  };
}

/** The choice on each level, or null when the user turned back. */
export const pickLevels = <T extends Entry>(options: Levels<T>) =>
  new Promise<T[] | null>((done) => linkagePop({ ...options, confirm: done, out: () => done(null) })());

interface FilterPop<T extends Entry> extends Pick<Levels<T>, 'next' | 'chosen'> {
  callback: (path: T[]) => unknown;
  /** @outside Runs when the user has reset both levels. */
  btreset?: () => unknown;
}
/** The panel behind a filter button: a region, then perhaps one of its dealers. */
export const filterPop = <T extends Entry>({ callback, btreset, ...options }: FilterPop<T>) =>
  linkagePop({
    title: '筛选',
    tabs: ['区域', '经销商'],
    ...options,
    btnfoot: true,
    confirm: callback,
    btnReset: btreset,
  });

interface RadioPop<T extends Entry> {
  title?: string;
  tabs: { title: string; entries: readonly T[] }[];
  chosen?: T;
}
/** One choice in all lists together: an empty list when nothing was chosen, null when the user turned back. */
export const radioPop = <T extends Entry>({ title, tabs, chosen: first }: RadioPop<T>) =>
  new Promise<T[] | null>((done) => {
    const chosen = signal(first);
    const level = signal(0);
    openSheet(
      (hide) => (
        <TabSheet
          title={title}
          tabs={tabs.map((tab) => ({ text: tab.title }))}
          now={level.value}
          onTab={(tab) => {
            level.value = tab;
          }}
          list={tabs[level.value]!}
          isChosen={(entry) => entry === chosen.value}
          onTap={(entry) => {
            chosen.value = entry;
          }}
          hide={hide}
          foot={{
            confirm: () => {
              done(chosen.value ? [chosen.value] : []);
              hide();
            },
            reset: () => {
              chosen.value = undefined;
              level.value = 0;
            },
          }}
        />
      ),
      () => done(null),
      { name: title },
    );
  });
