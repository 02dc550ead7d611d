import { phone } from '../../common/phone';
import type { TagKind } from '../../common/ui/pieces';

const flags: Record<string, { kind: TagKind; text: string }> = {
  0: { kind: 'wrong', text: '异常' },
  1: { kind: 'waiting', text: '超期' },
};
/** How a shipment's flag is shown. */
export const flagOf = (flag = '') => flags[flag] ?? { kind: 'done' as const, text: '正常' };

/** How the shipments' screens tell a failure. */
export const failure = (text: string) => void phone.dialogs.alert(text, 'zu产销APP');
