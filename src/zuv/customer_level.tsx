import { Tag, type TagKind } from '../common/ui/pieces';

/** The colours of the levels: H will buy soon, A and B later, O has ordered. Any other level has a plain tag. */
const kinds: Record<string, TagKind> = { H: 'waiting', A: 'moving', B: 'moving', O: 'done' };

/** How likely a customer buys, by the code of his level. */
export const LevelTag = ({ level }: { level?: string }) => (level ? <Tag kind={kinds[level]}>{level}</Tag> : null);
