import type { ServicePicture } from '../../common/picture_cache';
import { settings } from '../../common/settings';

/** A picture of a care visit or of an invoice; the stamp says which version. */
export const visitPicture = (id: string, stamp: string, businessId: string, vtype?: string): ServicePicture => ({
  id,
  subDir: `${settings.SystemCode}/CusImage`,
  picName: `${id}_${stamp}`,
  picType: 'jpg',
  inParams: { businessId, imgId: id, ...(vtype && { vtype }), updateOn: stamp },
});
/** What photos of care visits are filed under. */
export const photoClass = 'APPC063C';
