/** Asks a question above any screen. Once answered, the window is only hidden, and shows the next question too. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { openBox } from '../../../common/ui/message_box';
import { paramsOf } from '../../../common/windows';

interface Question {
  msg: string;
  /** The window that asks. It hears the answer as one of the two events. */
  parentPageID: string;
  confirmEventName?: string;
  cancelEventName?: string;
  _confirm?: string;
  /** The second button. Without its text the user can only confirm. */
  _cancel?: string;
}
declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_scan_code/commonConfirm': { params: Question; events: { showWindow: Question } };
  }
}

const { id, show, hide, fire } = phone.windows;
let closeBox = () => {};

function ask(question: Partial<Question>) {
  const { msg, parentPageID, _confirm = '确定', _cancel, confirmEventName, cancelEventName } = question;
  closeBox();
  show(id);
  const answer = (button: number) => {
    closeBox();
    hide(id);
    const event = button === 0 ? confirmEventName : cancelEventName;
    if (event && parentPageID) fire(parentPageID, event, {});
  };
  const buttons = _cancel ? [_confirm, _cancel] : [_confirm];
  closeBox = openBox(<p>{msg}</p>, buttons, answer);
}

screen('zor/views/car_scan_code/commonConfirm', {
  initLoading: () => ask(paramsOf('zor/views/car_scan_code/commonConfirm')),
  on: { showWindow: ask },
});
