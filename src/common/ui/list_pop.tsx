import type { Entry } from './entries';
import { EntryList, type Trigger } from './entry_list';
import { withMask } from './mask';
import { PickRow, type PickRowProps } from './pick_row';
import { Failed } from './pieces';
import { openSheet, SheetClose } from './sheet';

/** Up to five entries stand whole above the bar at the bottom; more scroll. */
export const setHeight = (entries: readonly Entry[]) => `${Math.min(Math.max(entries.length, 1), 5) * 46 + 65}px`;

export interface ListOptions<T extends Entry> {
  /** What the user chooses here; screen readers read it aloud. */
  title?: string;
  entries: readonly T[];
  /** The entry to mark, found by its code. */
  chosen?: Partial<Entry> | null;
  trigger?: Trigger;
}
export interface ListPop<T extends Entry> extends ListOptions<T> {
  callback: (entry: T) => unknown;
  /** Runs whenever the list closes. */
  out?: () => void;
  /** Runs `callback` before the list closes, not afterwards. */
  callFirst?: boolean;
  /** The window shows nothing but this list, so it closes with it. */
  isPage?: boolean;
  /** The button that closes the list. */
  btn?: string;
}

/** A list from the bottom of the screen, to choose one entry of. */
export function suiPopNew<T extends Entry>(options: ListPop<T>): void {
  const { title, entries, chosen, trigger, callback, out, callFirst, isPage, btn } = options;
  openSheet(
    (hide) => (
      <div class="sui-poppicker" style={{ height: setHeight(entries) }}>
        <EntryList
          name={title}
          entries={entries}
          // The entry that takes a choice back has no code. It must not be marked when nothing is chosen.
          isChosen={({ code }) => !!chosen && code === chosen.code}
          off={trigger?.dataset.off}
          onTap={(entry, off) => {
            if (trigger) trigger.dataset.off = off;
            if (callFirst) callback(entry);
            hide();
            if (!callFirst) callback(entry);
          }}
        />
        <SheetClose onTap={hide}>{btn}</SheetClose>
      </div>
    ),
    out,
    { name: title, isPage },
  );
}

/** The chosen entry, or null when the user turned back. */
export const pickOne = <T extends Entry>(options: ListOptions<T>) =>
  new Promise<T | null>((done) => suiPopNew({ ...options, callFirst: true, callback: done, out: () => done(null) }));

/** null: the user has been told why there is nothing to choose yet. undefined: the entries could not be loaded. */
export type Offer<T> = readonly T[] | null | undefined;
/** What can be chosen, or how to get it once the row is tapped. */
export type Choices<T> = readonly T[] | (() => Offer<T> | Promise<Offer<T>>);

/**
 * The entries to choose from. The user waits for them under a cover, and can try again when they could not be loaded.
 * Without entries no list opens.
 */
export async function listOf<T>(choices: Choices<T>, title: string): Promise<Offer<T>> {
  if (typeof choices !== 'function') return choices;
  const ask = () => withMask(Promise.resolve(choices()));
  let list = await ask();
  while (list === undefined && (await wantsAgain(title))) list = await ask();
  return list;
}
const wantsAgain = (name: string) =>
  new Promise<boolean>((answer) => {
    const view = (close: () => void) => (
      <>
        <Failed
          onRetry={() => {
            answer(true);
            close();
          }}
        />
        <SheetClose onTap={close} />
      </>
    );
    openSheet(view, () => answer(false), { name });
  });

interface SelectRowProps<T extends Entry> extends Omit<PickRowProps<T | null, Entry | null | undefined>, 'onPick'> {
  entries: Choices<T>;
  onPick?: (entry: T) => unknown;
  /** The text of a first entry that takes the choice back. */
  cancel?: string;
  onCancel?: () => unknown;
}
/** A row with one choice of a list. */
export const SelectRow = <T extends Entry>({ entries, cancel, onPick, onCancel, ...row }: SelectRowProps<T>) => (
  <PickRow
    {...row}
    nameOf={(now) => now?.text}
    pick={async (chosen, trigger) => {
      const list = await listOf(entries, row.label);
      if (!list) return undefined;
      const none = { text: cancel } as T;
      const entry = await pickOne({ title: row.label, entries: cancel ? [none, ...list] : list, chosen, trigger });
      // For the row, null takes the choice back, and undefined leaves it as it was.
      return entry === none ? null : (entry ?? undefined);
    }}
    onPick={(entry) => (entry ? onPick?.(entry) : onCancel?.())}
  />
);
