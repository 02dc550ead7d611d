import { Tag, type TagKind } from '../../common/ui/pieces';
import { isClosed, levelToStatus } from './rules';
import type { Claim } from './services';

function kindOf(claim: Claim): TagKind {
  if (Object.values(levelToStatus).includes(claim.VFINISHSTATE ?? '')) return 'waiting';
  return isClosed(claim) ? 'wrong' : 'done';
}
/** How far a claim has come. */
export const StateOf = ({ of: claim }: { of: Claim }) =>
  claim.VFINISHSTATENAME ? <Tag kind={kindOf(claim)}>{claim.VFINISHSTATENAME}</Tag> : null;
