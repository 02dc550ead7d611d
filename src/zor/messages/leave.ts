import { phone } from '../../common/phone';
import { closeWindow } from '../../common/windows';

/** Leaving a list of messages lets the main screen, which opened it, count them anew. */
export function countOnLeaving(routine: 'setMsgCount' | 'doRefreshMenuTipMsg', ...details: unknown[]) {
  const leave = () => {
    const { parent_id } = phone.windows.params;
    if (typeof parent_id === 'string') phone.windows.run(parent_id, routine, details);
    closeWindow();
  };
  phone.windows.onBack(leave);
  return leave;
}
