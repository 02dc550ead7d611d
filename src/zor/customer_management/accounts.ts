import { dictionary } from '../../common/dictionary';
import { dictEntries, type Entry } from '../../common/widgets/entries';
import { stampedPicture } from '../stamped_picture';

/** Levels by their names, AAA before AA before A before B. */
export function compareLevels({ text: one }: Entry, { text: other }: Entry): number {
  const order = one < other ? -1 : Number(one > other);
  return one[0] === other[0] && one.length !== other.length ? -order : order;
}
const levelsAsListed = async () => dictEntries(await dictionary('SPCUSLEVEL'));
export const customerLevels = async () => (await levelsAsListed()).sort(compareLevels);
/** Without the first that is coded "06": nobody is visited for that one. */
export async function visitedLevels(): Promise<Entry[]> {
  const all = await levelsAsListed();
  const hidden = all.find(({ code }) => code === '06');
  return all.filter((entry) => entry !== hidden).sort(compareLevels);
}

/** The levels that the map knows, the highest of which it begins with. */
const mapped = ['01', '02', '03', '04', '05'];
export const firstLevel = '05';
export const mapLevels = async () => (await customerLevels()).filter(({ code }) => mapped.includes(code));

/** A picture that belongs to a key account. */
export const accountPicture = (id: string | number, stamp: string, endurl: string, before = {}) =>
  stampedPicture({ id, stamp, folder: 'KeyAccountVisit', endurl, before });
