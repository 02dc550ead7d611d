import { sourceImage } from '../common/attachment_pictures';

/** A truck's photo in full size. */
export const fullPhoto = (id: string, UpdateOn = '') => sourceImage(id, { VImageID: id, UpdateOn });
