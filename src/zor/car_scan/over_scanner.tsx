import './over_scanner.css';
import { CircleAlert, CircleCheck } from 'lucide-preact';
import { phone } from '../../common/phone';
import { openBox } from '../../common/ui/message_box';
import { Icon } from '../../common/ui/pieces';
import { closeWindow, openEMPWindow } from '../../common/windows';
import type { WindowStyle } from '../../phone/phone';

/**
 * A phone may show its camera above everything that a screen draws. So what a scanner's screen has to say stands in
 * windows of its own.
 */
export const overScanner: WindowStyle = { transparent: true, slide: 150 };

/** How many steps need the scanner covered: one may begin before the last one has ended. */
let covers = 0;
/** Covers the scanner until the returned function is called. */
export function coverScanner(): () => void {
  const mask = 'zor/views/sys_main/mask';
  const standing = openEMPWindow(mask, {}, overScanner);
  covers++;
  return () => {
    covers--;
    standing.then(() => {
      if (!covers) closeWindow(mask, { slide: 0 });
    });
  };
}

export interface ScanMessage {
  msg: string;
  returnPageId: string;
  /** The message tells of a success. */
  good?: boolean;
}
/** The whole of a message screen: large, with its button where the thumb is. */
export function showScanMessage({ msg, returnPageId, good }: Partial<ScanMessage>): void {
  openBox(
    <div class={`scan-message ${good ? 'is-good' : ''}`}>
      <Icon icon={good ? CircleCheck : CircleAlert} />
      <p>{msg}</p>
    </div>,
    ['确定'],
    () => {
      if (returnPageId) phone.windows.fire(returnPageId, 'changeWaitingMsgSign', {});
      closeWindow();
    },
  );
}
