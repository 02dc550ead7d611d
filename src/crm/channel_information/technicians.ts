import type { ServicePicture } from '../../common/picture_cache';
import { picturesOf } from '../pictures';
import type { Technician } from './services';

/**
 * Technicians' photos have numbers of their own, which other pictures may have too: so their files get names that start
 * with "XLG".
 */
const apart = (picture: ServicePicture): ServicePicture => ({ ...picture, picName: `XLG${picture.id}` });
export function portraitOf({ nXLGPicID: nPicId, vPicUrl, vPicUrlThumbnail }: Technician) {
  const { small, full } = picturesOf({ nPicId, vPicUrl, vPicUrlThumbnail });
  return { small: apart(small), full: apart(full) };
}
