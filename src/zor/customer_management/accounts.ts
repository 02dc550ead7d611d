import { type Entry, fromDictionary } from '../../common/ui/entries';
import { stampedPicture } from '../stamped_picture';

/**
 * @outside Sorts levels by their names. Two names that begin with the same letter and differ in length stand in reverse
 * order, so the sequence is AAA, AA, A, B.
 */
export function compareLevels({ text: one }: Entry, { text: other }: Entry): number {
  if (one === other) return 0;
  const order = one < other ? -1 : 1;
  return one[0] === other[0] && one.length !== other.length ? -order : order;
}
const listedLevels = fromDictionary('SPCUSLEVEL', undefined, 'silent');

/** @outside The levels to look for customers by: all but the first one coded "06". Another with this code stays. */
export async function visitedLevels() {
  const all = await listedLevels();
  const hidden = all?.find(({ code }) => code === '06');
  return all?.filter((entry) => entry !== hidden).sort(compareLevels);
}

/** The levels that the map can show. */
const mapped = ['01', '02', '03', '04', '05'];
/** The highest level: the map opens with it. */
export const firstLevel = '05';
export const mapLevels = async () =>
  (await listedLevels())?.filter(({ code }) => mapped.includes(code)).sort(compareLevels);

/** A picture that belongs to a key account. `before`: what the service is told ahead of the picture's id. */
export const accountPicture = (id: string | number, stamp: string, endurl: string, before = {}) =>
  stampedPicture({ id, stamp, folder: 'KeyAccountVisit', endurl, before });
