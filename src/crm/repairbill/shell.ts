import { phone } from '../../common/phone';
import { hideMask, showMask } from '../../common/ui/mask';
import { fire } from '../../common/windows';

/** A bill's windows: the shell with the one button, its first tab, and the list that it was opened from. */
export const shell = 'crm/views/repairbill/repairmanagetab';
export const billPage = 'crm/views/repairbill/workdetailshome';
export const taskList = 'crm/views/repairbill/repairfeedback';

let release = () => {};
/** A step is on its way: the shell has a mask of its own over its buttons, and nobody leaves. */
export function startMasks(): void {
  fire(shell, 'showMask');
  showMask();
  release();
  release = phone.windows.onBack(() => phone.dialogs.toast('正在提交，请稍候'));
}
export function endMasks(): void {
  release();
  release = () => {};
  fire(shell, 'closeMask');
  hideMask();
}

/** A paper or a photo of the bill has come: its windows read it again, and the button may say something else. */
export function billChanged(): void {
  fire(shell, 'reLoadBillInfo');
  fire(billPage, 'reLoadBillInfo');
}
