import { Tag, type TagKind } from '../../common/ui/pieces';
import type { Application } from './services';

const states: Record<string, [text: string, kind: TagKind]> = {
  10: ['提交', 'waiting'],
  20: ['区域审核', 'waiting'],
  30: ['确认', 'done'],
  40: ['驳回', 'wrong'],
};
/** How far an application has come. */
export function StateOf({ of: { VFINISHSTATE = '' } }: { of: Application }) {
  const [text, kind] = states[VFINISHSTATE] ?? [];
  return text ? <Tag kind={kind}>{text}</Tag> : null;
}
