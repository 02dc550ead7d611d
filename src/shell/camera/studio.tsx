import type { Camera } from '../../phone/camera';
import type { Files } from '../../phone/phone';
import type { Shoot } from './camera';

export function makeStudio(_files: Files): Pick<Camera, 'pickPictures' | 'compress'> & { shoot: Shoot } {
  const missing = () => Promise.reject({ kind: 'missing', message: '当前环境不支持此功能' });
  return { shoot: missing, pickPictures: missing, compress: missing };
}
