import type { ServicePicture } from '../../common/picture_cache';
import { picturesOf } from '../pictures';
import type { Technician } from './services';

/** Their photos are numbered by themselves, so their files have names of their own among the other pictures. */
const apart = (picture: ServicePicture): ServicePicture => ({ ...picture, picName: `XLG${picture.id}` });
export function portraitOf({ nXLGPicID: nPicId, vPicUrl, vPicUrlThumbnail }: Technician) {
  const { small, full } = picturesOf({ nPicId, vPicUrl, vPicUrlThumbnail });
  return { small: apart(small), full: apart(full) };
}
