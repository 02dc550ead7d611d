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
    '新的内容、照片和录音只能保留到关闭应用为止，请尽快提交。提交后请检查手机存储空间，再关闭并重新打开应用。',
    '手机没有存下新内容',
  );
}
export const isFull = () => full;
