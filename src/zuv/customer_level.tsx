import { Tag, type TagKind } from '../common/ui/pieces';

/** Who buys soon is waited for, who may is on his way, who has bought is won. */
const kinds: Record<string, TagKind> = { H: 'waiting', A: 'moving', B: 'moving', O: 'done' };

/** How likely a customer buys, by the code of his level. */
export const LevelTag = ({ level }: { level?: string }) => (level ? <Tag kind={kinds[level]}>{level}</Tag> : null);
