import { dictionary } from '../../common/dictionary';
import { dictEntries, type Entry } from '../../common/widgets/entries';
import { stampedPicture } from '../stamped_picture';

/** A key account: a large customer, whom the staff visit. */
export interface KeyAccount {
  VKAID: string;
  VKANAME: string;
  VADDRESS?: string;
  /** The city that the address lies in. */
  VCITYNAME?: string;
  VLEVELNAME?: string;
  VINDUSTRYNAME?: string;
  VTRANSPORTGOODSNAME?: string;
  /** Where its vehicles drive from and to. */
  VTRANSPORTLINE?: string;
  NCARCOUNT?: number | string;
  NSALECOUNT?: number | string;
}

/** Levels by their names, AAA before AA before A before B. */
export function compareLevels({ text: one }: Entry, { text: other }: Entry): number {
  const order = one < other ? -1 : Number(one > other);
  return one[0] === other[0] && one.length !== other.length ? -order : order;
}
export const customerLevels = async () => dictEntries(await dictionary('SPCUSLEVEL')).sort(compareLevels);

/** The levels that the map knows, the highest of which it begins with. */
const mapped = ['01', '02', '03', '04', '05'];
export const firstLevel = '05';
export const mapLevels = async () => (await customerLevels()).filter(({ code }) => mapped.includes(code));

/** A picture that belongs to a key account. */
export const accountPicture = (id: string | number, stamp: string, endurl: string, before = {}) =>
  stampedPicture({ id, stamp, folder: 'KeyAccountVisit', endurl, before });
