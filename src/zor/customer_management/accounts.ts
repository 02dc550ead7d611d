import { type Entry, fromDictionary } from '../../common/ui/entries';
import { stampedPicture } from '../stamped_picture';

/** Sorts levels by their names, but longer ones first where the first letter is the same: AAA, AA, A, B. */
export function compareLevels({ text: one }: Entry, { text: other }: Entry): number {
  const order = one < other ? -1 : Number(one > other);
  return one[0] === other[0] && one.length !== other.length ? -order : order;
}
const listedLevels = fromDictionary('SPCUSLEVEL', undefined, 'silent');

/** @outside The levels to look for customers by: all but the first one coded "06". Another with this code stays. */
export async function visitedLevels() {
  const all = await listedLevels();
  const hidden = all?.find(({ code }) => code === '06');
  return all?.filter((entry) => entry !== hidden).sort(compareLevels);
}

/** The levels that the map can show. It opens with the highest one. */
const mapped = ['01', '02', '03', '04', '05'];
export const firstLevel = '05';
export const mapLevels = async () =>
  (await listedLevels())?.filter(({ code }) => mapped.includes(code)).sort(compareLevels);

/** A picture that belongs to a key account. */
export const accountPicture = (id: string | number, stamp: string, endurl: string, before = {}) =>
  stampedPicture({ id, stamp, folder: 'KeyAccountVisit', endurl, before });
