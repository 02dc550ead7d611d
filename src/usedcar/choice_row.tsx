import type { Signal } from '@preact/signals';
import { dictionary } from '../common/dictionary';
import { showFirstFailure } from '../common/requests';
import { dictEntries, type Entry, fromDictionary } from '../common/ui/entries';
import { type Choices, listOf, pickOne } from '../common/ui/list_pop';
import { PickRow, type PickRowProps } from '../common/ui/pick_row';

export const unchosen: Entry = { code: '', text: '' };
/** A choice as the service gives it; its code or its name may be missing. */
export const choiceOf = (code = '', text = ''): Entry => ({ code, text });
/** A form as the service takes it: with the code in place of each choice. */
export const codesOf = <Form extends object>(form: Form) =>
  Object.fromEntries(Object.entries(form).map(([name, value]) => [name, value?.code ?? value])) as {
    [Name in keyof Form]: string;
  };

/** Looks up the names of choices that came as codes only. When a name isn't found, the user has to choose again. */
export async function nameChoices<Name extends string>(
  fields: Record<NoInfer<Name>, Signal<Entry>>,
  dictionaries: Record<Name, string>,
): Promise<void> {
  const failure = showFirstFailure();
  const lookUp = async (field: Signal<Entry>, from: string) => {
    const list = dictEntries(await dictionary(from, failure));
    field.value = list.find(({ code }) => code === field.peek().code) ?? field.peek();
  };
  await Promise.all((Object.keys(dictionaries) as Name[]).map((name) => lookUp(fields[name], dictionaries[name])));
}

/** The entry that takes a choice back. */
const none: Entry = { code: '', text: '未选择' };

interface ChoiceRowProps extends PickRowProps<Entry> {
  /** A dictionary by its code, or what else is offered. */
  from: string | Choices<Entry>;
  /** The choice can be taken back. */
  optional?: boolean;
}
/** One choice of a list, which opens at the chosen entry, not where the user left it: it may be another list by now. */
export const ChoiceRow = ({ from, optional, ...row }: ChoiceRowProps) => (
  <PickRow
    {...row}
    nameOf={({ text }) => text}
    pick={async (chosen) => {
      const list = await listOf(typeof from === 'string' ? fromDictionary(from, undefined, 'box') : from, row.label);
      const entries = optional && list ? [none, ...list] : list;
      const entry = entries && (await pickOne({ title: row.label, entries, chosen }));
      if (entry === none) return unchosen;
      // Without an entry, the row keeps the one that was chosen before.
      return entry ?? undefined;
    }}
  />
);
