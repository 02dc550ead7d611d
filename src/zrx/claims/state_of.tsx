import { Tag, type TagKind } from '../../common/ui/pieces';
import { isClosed, levelToStatus } from './rules';
import type { Claim } from './services';

/** How far a claim has come. */
export function StateOf({ of: claim }: { of: Claim }) {
  const waits = Object.values(levelToStatus).includes(claim.VFINISHSTATE ?? '');
  const kind: TagKind = waits ? 'waiting' : isClosed(claim) ? 'wrong' : 'done';
  return claim.VFINISHSTATENAME ? <Tag kind={kind}>{claim.VFINISHSTATENAME}</Tag> : null;
}
