import { Tag, type TagKind } from '../common/ui/pieces';

/** How a state is marked; one that isn't named here is neither good nor bad. */
export type Marks = Record<string | number, TagKind>;
const passed: Marks = { 10: 'ok', 20: 'ok', 30: 'ok' };
const returned: Marks = { 15: 'danger', 25: 'danger', 35: 'danger' };

/** A plan as the dealer sees it, a plan that an office reviews, and whatever has been reviewed. */
export const planMarks: Marks = { ...passed, '00': 'danger' };
export const officeMarks: Marks = { 10: 'ok', ...returned };
export const reviewMarks: Marks = { ...passed, ...returned };

interface StateProps {
  code?: string | number;
  name?: string;
  marks: Marks;
}
export const StateTag = ({ code = '', name, marks }: StateProps) =>
  name ? <Tag kind={marks[code] ?? 'plain'}>{name}</Tag> : null;
