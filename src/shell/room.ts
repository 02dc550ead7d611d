import { dialogs } from './dialogs';

let full = false;
/**
 * Tells the user that the phone had no room for something. Once is enough: whatever comes next finds no room either.
 */
export function warnOfLoss(): void {
  if (full) return;
  full = true;
  dialogs.alert('新的内容、照片和录音只能保留到关闭应用为止，请尽快提交。', '手机存储空间不足');
}
export const isFull = () => full;
