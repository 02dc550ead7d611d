import { hideMask, showMask } from '../../common/ui/mask';
import { fire } from '../../common/windows';

/** A bill's windows: the shell with the one button, its first tab, and the list that it was opened from. */
export const shell = 'crm/views/repairbill/repairmanagetab';
export const billPage = 'crm/views/repairbill/workdetailshome';
export const taskList = 'crm/views/repairbill/repairfeedback';

/** The shell has a mask of its own over its buttons. */
export function startMasks(text?: string): void {
  fire(shell, 'showMask');
  showMask(text);
}
export function endMasks(): void {
  fire(shell, 'closeMask');
  hideMask();
}

/** The bill's windows read it again, and the button may say something else. */
export function billChanged(): void {
  fire(shell, 'reLoadBillInfo');
  fire(billPage, 'reLoadBillInfo');
}
