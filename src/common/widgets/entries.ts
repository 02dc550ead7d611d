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

/** A dictionary's entries; the services write their fields in one of two ways. */
export const dictEntries = <T extends object>(list: readonly T[]): (T & Entry)[] =>
  'vDictChild' in (list[0] ?? {})
    ? entriesOf(list, 'vDictChild' as keyof T, 'vDictChildName' as keyof T)
    : entriesOf(list, 'VDICTCHILD' as keyof T, 'VDICTCHILDNAME' as keyof T);

export const namesOf = (chosen: readonly Entry[]) => chosen.map(({ text }) => text).join(',');
