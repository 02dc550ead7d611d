import { type DictEntry, dictionary } from '../dictionary';
import { type ShowFailure, showFailure } from '../requests';

/** Something to choose: its code, and the text that the user reads. */
export interface Entry {
  code: string;
  text: string;
}

/** A service's records as entries to choose from; what else they carry stays with them. */
export const entriesOf = <T extends object>(
  records: readonly T[] | null | undefined,
  code: keyof T,
  text: keyof T,
): (T & Entry)[] =>
  (records ?? []).map((record) => ({ ...record, code: `${record[code] ?? ''}`, text: `${record[text] ?? ''}` }));

/** The entries of a dictionary; services write its fields in one of two ways. */
export const dictEntries = (list: readonly DictEntry[]): (DictEntry & Entry)[] =>
  list[0] && 'vDictChild' in list[0]
    ? entriesOf(list, 'vDictChild', 'vDictChildName')
    : entriesOf(list, 'VDICTCHILD', 'VDICTCHILDNAME');

/** For a row that offers a dictionary: gets it when the row is tapped. Without it nothing opens. */
export const fromDictionary =
  (
    code: string,
    keep: (entry: DictEntry & Entry) => boolean = () => true,
    failure: ShowFailure = 'alert',
    mask?: boolean,
  ) =>
  async () => {
    let missing = false;
    const failed = (text: string) => {
      missing = true;
      showFailure(text, failure);
    };
    const list = await dictionary(code, failed, { mask });
    return missing ? undefined : dictEntries(list).filter(keep);
  };

/** From so many entries on, a list is as tall as the screen allows, and sorted under letters. */
export const isLong = (entries: readonly Entry[]) => entries.length >= 20;

export interface LetterGroup<T> {
  letter: string;
  entries: T[];
}
/** Entries under the letters that they begin with. Undefined for numbers, dates and the like, which have their order. */
export async function byLetter<T extends Entry>(entries: readonly T[]): Promise<LetterGroup<T>[] | undefined> {
  const { spell } = await import('../pinyin');
  const spelt = entries.map((entry) => {
    const isAll = !entry.code || /^(全部|全国|不限)/.test(entry.text);
    return { entry, ...(isAll ? { letter: '', full: '' } : spell(entry.text)) };
  });
  const letters = [...new Set(spelt.map(({ letter }) => letter))];
  if (letters.length < 5) return undefined;
  spelt.sort((one, other) => one.full.localeCompare(other.full));
  const rank = (letter: string) => (letter === '#' ? 'ZZ' : letter);
  return letters
    .sort((one, other) => rank(one).localeCompare(rank(other)))
    .map((letter) => ({ letter, entries: spelt.filter((one) => one.letter === letter).map(({ entry }) => entry) }));
}

export const namesOf = (chosen: readonly Entry[]) => chosen.map(({ text }) => text).join(',');
