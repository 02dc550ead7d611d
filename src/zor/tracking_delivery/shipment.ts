import { phone } from '../../common/phone';
import type { TagKind } from '../../common/ui/pieces';

/** A vehicle on its way to its dealer. */
export interface Shipment {
  VVIN: string;
  VTJOBNO: string;
  /** "0": something is wrong; "1": it is late. */
  VEXCEPTIONFLAG: string;
  VSTATUSNAME: string;
  VPRODUCTNAME: string;
  VDEALERNAME: string;
  VCARRIER: string;
  DOUTDATE: string;
  DESTIMATEARRIVE: string;
}
const flags: Record<string, { kind: TagKind; text: string }> = {
  0: { kind: 'wrong', text: '异常' },
  1: { kind: 'waiting', text: '超期' },
};
/** How a shipment's flag is shown. */
export const flagOf = (flag = '') => flags[flag] ?? { kind: 'done' as const, text: '正常' };

export const failure = (text: string) => void phone.dialogs.alert(text, 'zu产销APP');
