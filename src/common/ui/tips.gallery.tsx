import { Page } from './pieces';
import type { States } from './states';
import { Poptips, wtsPop } from './tips_pop';

/** A page, over which `act` opens something at once. */
const now = (act: () => void) => {
  setTimeout(act);
  return <Page title="维修拍照" />;
};
const upload = { tag: '上传', message: '请拍摄行驶证照片！', btn: '拍照' };
const reason = { tag: '不上传', message: '请填写不上传原因！', btn: '填写原因' };

export default {
  tips: () => now(() => Poptips({ title: '整车左前45度', message: '站在车辆左前方约三米处，拍到整车和车牌。' })),
  'long tips': () =>
    now(() =>
      Poptips({ title: '底盘及发动机舱线束走向与固定情况', message: '逐段拍摄，保证线束清晰可见。\n'.repeat(40) }),
    ),
  'two ways': () => now(() => wtsPop({ title: '是否上传行驶证', data: [upload, reason] })),
  'stacked ways': () => now(() => wtsPop({ title: '是否上传行驶证', direction: true, data: [upload, reason] })),
  'three ways': () =>
    now(() =>
      wtsPop({ title: '选择维修方式', data: [upload, reason, { message: '稍后再说', btn: '关闭并保留草稿' }] }),
    ),
} satisfies States;
