import { Tag, type TagKind } from '../common/ui/pieces';

/** The sooner he buys, the warmer; ordered is green, lost is grey. */
const kinds: Record<string, TagKind | undefined> = { H: 'danger', A: 'warn', C: 'plain', O: 'ok', F: 'plain' };

/** How likely a customer buys, by the code of his level. */
export const LevelTag = ({ level }: { level?: string }) => (level ? <Tag kind={kinds[level]}>{level}</Tag> : null);
