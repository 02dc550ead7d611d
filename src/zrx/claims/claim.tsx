import { Tag, type TagKind } from '../../common/ui/pieces';
import { type Asked, Waited } from '../asked';
import { type Claim, isClosed, levelToStatus } from './rules';

/** A claim at a glance. */
export const askedOf = (claim: Claim): Asked => ({
  who: claim.VDEALERNAME ?? claim.VBILLNO ?? '',
  what: [claim.VPRODNAME, claim.VFAULTDESC].filter(Boolean).join('，'),
  amount: claim.NESTIMATEAMT ?? '',
  by: claim.VCREATENAME,
  since: claim.DCREATE,
  number: claim.VBILLNO,
});

export function StateOf({ claim }: { claim: Claim }) {
  const waits = Object.values(levelToStatus).includes(String(claim.VFINISHSTATE));
  const kind: TagKind | undefined = waits ? undefined : isClosed(claim) ? 'danger' : 'ok';
  return (
    <>
      {claim.VFINISHSTATENAME && <Tag kind={kind}>{claim.VFINISHSTATENAME}</Tag>}
      {waits && <Waited since={claim.DCREATE} />}
    </>
  );
}
