import { Tag, type TagKind } from '../../common/ui/pieces';
import { Waited } from '../asked';
import type { Application } from './services';

const states: Record<string, [text: string, decided?: TagKind]> = {
  10: ['提交'],
  20: ['区域审核'],
  30: ['确认', 'done'],
  40: ['驳回', 'wrong'],
};
/** How far an application has come, and while it waits, since when. */
export function StateOf({ of: { VFINISHSTATE = '', DCREATE } }: { of: Application }) {
  const [text, decided] = states[VFINISHSTATE] ?? [''];
  return (
    <>
      {text && <Tag kind={decided ?? 'waiting'}>{text}</Tag>}
      {!decided && <Waited since={DCREATE} />}
    </>
  );
}
