import './menu_board.css';
import { signal } from '@preact/signals';
import { Button } from '../ui/pieces';
import { tabHost } from '../ui/tab_host';
import { fire } from '../windows';
import type { MainScreen } from './menu_modules';

/** The rescue board: a window of the after-sales service at the foot of the menu while a rescue is under way. */
const screen = 'crm/views/repairbill/board_outbill';
/** The code of a menu item: only menus with this item have the board. */
export const boardCode = 'APP_ZR_BILL_51';

const rescues = signal<string[]>([]);
const host = tabHost({ children: { board: { screen, params: () => ({ vBillNo: rescues.peek().join(',') }) } } });

type BoardEvent = Extract<keyof MainScreen['events'], `iframe_crm_${string}`>;
/**
 * The after-sales module sends these events to the main screen, which makes room for the board and passes them on to
 * it.
 */
const relay = (event: BoardEvent, change: (now: string[], told: string[]) => string[]) => ({
  [event](detail: { vBillNo: string }) {
    rescues.value = change(rescues.peek(), detail.vBillNo.split(',').filter(Boolean));
    fire(screen, event, detail);
  },
});
export const boardEvents = {
  ...relay('iframe_crm_showOutBill', (_now, told) => told),
  ...relay('iframe_crm_addOutBill', (now, told) => [...new Set([...now, ...told])]),
  ...relay('iframe_crm_removeOutBill', (now, told) => now.filter((bill) => !told.includes(bill))),
};

/** Undefined while there is nothing to show. */
export const board = () =>
  rescues.value.length ? (
    <div class="menu-board" ref={place}>
      {host.isMissing.value && <Button onTap={() => host.show('board')}>重新加载</Button>}
    </div>
  ) : undefined;
function place(element: HTMLElement | null) {
  const leave = host.area(element);
  host.show('board');
  return () => {
    leave?.();
    host.hide();
  };
}
