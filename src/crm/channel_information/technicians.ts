import type { ServicePicture } from '../../common/picture_cache';
import { picturesOf, type StoredPhoto } from '../pictures';

/** A repair technician whom a station has registered with the service. */
export interface Technician extends Omit<StoredPhoto, 'nPicId'> {
  nXLGID: string | number;
  nXLGPicID: string | number;
  vXLGName: string;
  vXLGGrade: string;
  vXLGGradeDesc: string;
  vXLGSpeciality: string;
  vXLGAuditReason?: string;
}

/** Their photos are numbered by themselves, so their files have names of their own among the other pictures. */
const apart = (picture: ServicePicture): ServicePicture => ({ ...picture, picName: `XLG${picture.id}` });
export function portraitOf({ nXLGPicID: nPicId, vPicUrl, vPicUrlThumbnail }: Technician) {
  const { small, full } = picturesOf({ nPicId: String(nPicId), vPicUrl, vPicUrlThumbnail });
  return { small: apart(small), full: apart(full) };
}
