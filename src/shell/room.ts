import { dialogs } from './dialogs';

let full = false;
/**
 * Tells the user that the phone, mostly a full one, has not kept something. Once is enough: what comes next isn't kept
 * either.
 */
export function warnOfLoss(): void {
  if (full) return;
  full = true;
  dialogs.alert(
    '新的内容、照片和录音只能保留到关闭应用为止。请尽快提交，再重新打开应用；存储空间不足时，请先清理手机。',
    '手机没有存下新内容',
  );
}
export const isFull = () => full;
