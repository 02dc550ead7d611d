import { submit } from '../../common/ui/submit';
import { closeWindow, fireOpener } from '../../common/windows';
import { askSupport, supportUser } from '../service';

export interface Confirming {
  /** The application: its number, its id and its time stamp. */
  params: { vBillNo: string; vBillId: string; dtstamp: string };
}
/** The station says how a request ended; its page then shows the new state. */
export const confirmEnd = (path: string, question: string, data: () => object) =>
  submit({
    question,
    post: (quiet) => askSupport(path, { nOperatorID: supportUser().id, ...data() }, quiet),
    after() {
      fireOpener('refreshData');
      closeWindow();
    },
  });
