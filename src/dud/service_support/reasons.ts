import { removeRecord } from '../../common/settings';
import { unsentKey } from '../../common/unsent';
import { openEMPWindow } from '../../common/windows';

/** A reason is typed on a screen of its own. It lies on the phone until the service has it. */
const keyOf = (vBillNo: string, flag: number) => unsentKey('SupportReason', vBillNo, String(flag));

/** `flag` comes back with the reason, and says what it is for. */
export const askReason = (vBillNo: string, flag: number) =>
  openEMPWindow('dud/views/service_support/reason_description', { flag, owner: keyOf(vBillNo, flag) });
export const forgetReason = (vBillNo: string, flag: number) => removeRecord(keyOf(vBillNo, flag));
