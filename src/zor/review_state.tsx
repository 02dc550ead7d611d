import { Tag, type TagKind } from '../common/ui/pieces';

/** The colour of each state. A state that isn't listed gets a neutral one. */
export type Marks = Record<string | number, TagKind>;
const passed: Marks = { 10: 'done', 20: 'done', 30: 'done' };
const open: Marks = { '01': 'waiting' };
const returned: Marks = { 15: 'wrong', 25: 'wrong', 35: 'wrong' };

/** @outside For a dealer's own plans: "00" is marked there, and the returned ones are not. */
export const planMarks: Marks = { ...open, ...passed, '00': 'wrong' };
/** @outside For the plans that an office reviews: of the passed states, only 10 is marked there. */
export const officeMarks: Marks = { ...open, 10: 'done', ...returned };
/** For everything else that is reviewed. */
export const reviewMarks: Marks = { ...open, ...passed, ...returned };

interface StateProps {
  code?: string | number;
  name?: string;
  marks: Marks;
}
export const StateTag = ({ code = '', name, marks }: StateProps) =>
  name ? <Tag kind={marks[code] ?? 'fact'}>{name}</Tag> : null;
