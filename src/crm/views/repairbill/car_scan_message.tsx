/** What the code scanner says and asks, in a window of its own above the camera's picture. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { openBox } from '../../../common/ui/message_box';
import { closeWindow, openPage, paramsOf } from '../../../common/windows';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/car_scan_message': {
      params: {
        /** The window that asks, and hears the answer. */
        returnPageId: string;
        msg: string;
        btns?: string[];
        /** @outside "back": the first button sends `cancelCallBack`. The second button's answer carries this value. */
        confirmType?: string;
        /** @outside "back": the second button sends `confirmCallBack`. The first button's answer carries this value. */
        cancelType?: string;
        /** @outside The first button opens this screen instead, and then closes another one. */
        pageId?: string;
        pageParam?: Record<string, unknown>;
        closePageID?: string;
      };
    };
  }
}

const {
  returnPageId = '',
  msg = '',
  btns = ['确定'],
  confirmType = '',
  cancelType = '',
  pageId,
  pageParam,
  closePageID,
} = paramsOf('crm/views/repairbill/car_scan_message');

async function answer(button: number) {
  if (button === 0 && pageId) {
    if (!(await openPage(pageId, pageParam))) return;
    if (closePageID) phone.windows.close(closePageID);
  } else if (button === 0 && confirmType === 'back') phone.windows.fire(returnPageId, 'cancelCallBack', { cancelType });
  else if (button === 1 && cancelType === 'back') phone.windows.fire(returnPageId, 'confirmCallBack', { confirmType });
  closeWindow();
}

const [, warning, text] = /^(注意：)?(.*)$/s.exec(msg)!;
screen('crm/views/repairbill/car_scan_message', {
  initLoading: () =>
    openBox(
      <p>
        {warning && <b style="color: var(--danger)">{warning}</b>}
        {text}
      </p>,
      btns,
      answer,
      btns.length - 1,
    ),
});
