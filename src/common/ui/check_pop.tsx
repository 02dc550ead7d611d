import { signal } from '@preact/signals';
import { type Entry, namesOf } from './entries';
import { EntryList } from './entry_list';
import { type Choices, type ListOptions, listOf, setHeight } from './list_pop';
import { PickRow, type PickRowProps } from './pick_row';
import { openSheet } from './sheet';

interface CheckPop<T extends Entry> extends Omit<ListOptions<T>, 'chosen'> {
  chosen?: readonly Entry[];
}
/**
 * A list from the bottom of the screen, to tick any number of entries of. The answer is the ticked ones in the order of
 * the list, or null when the user turned back.
 */
export const suiPopCheck = <T extends Entry>({ title, entries, chosen = [], trigger }: CheckPop<T>) =>
  new Promise<T[] | null>((done) => {
    const ticked = signal(new Set(chosen.map(({ code }) => code)));
    const isTicked = ({ code }: Entry) => ticked.value.has(code);
    openSheet(
      (hide) => (
        <div class="sui-poppicker" style={{ height: setHeight(entries) }}>
          <EntryList
            many
            name={title}
            entries={entries}
            isChosen={isTicked}
            off={trigger?.dataset.off}
            onTap={({ code }, off) => {
              if (trigger) trigger.dataset.off = off;
              const next = new Set(ticked.value);
              if (!next.delete(code)) next.add(code);
              ticked.value = next;
            }}
          />
          {/* @outside sui-btn-n, sui-btn-y */}
          <footer class="sui-pop-btn">
            <button type="button" class="btn sui-btn-n" onClick={hide}>
              取消
            </button>
            <button
              type="button"
              class="btn btn-main sui-btn-y"
              onClick={() => {
                done(entries.filter(isTicked));
                hide();
              }}
            >
              确定
            </button>
          </footer>
        </div>
      ),
      () => done(null),
      { name: title, delay: 300 },
    );
  });

interface MultiSelectRowProps<T extends Entry> extends PickRowProps<T[], readonly Entry[]> {
  entries: Choices<T>;
  nameOf?: (chosen: readonly Entry[]) => string;
}
/** A row with any number of choices of a list. */
export const MultiSelectRow = <T extends Entry>({ entries, ...row }: MultiSelectRowProps<T>) => (
  <PickRow
    nameOf={namesOf}
    {...row}
    pick={async (chosen, trigger) => {
      const list = await listOf(entries, row.label);
      return (list && (await suiPopCheck({ title: row.label, entries: list, chosen, trigger }))) ?? undefined;
    }}
  />
);
