import { phone } from '../phone';

/** Back never closes a menu: a second press within a second leaves the app. */
export function regBackEvent(): void {
  let presses = 0;
  phone.windows.onBack(() => {
    presses += 1;
    setTimeout(() => {
      presses -= 1;
    }, 1000);
    if (presses > 1) phone.app.quit();
    else phone.dialogs.toast('再按一次退出应用');
  });
}
