import { dialogs } from './dialogs';

let told = false;
/** A photo or a recording has found no place on the phone. Said once: the next ones fare no better. */
export function warnOfLoss(): void {
  if (told) return;
  told = true;
  dialogs.alert('照片和录音只能保留到关闭应用为止，请尽快上传。', '手机存储空间不足');
}
