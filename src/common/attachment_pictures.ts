import type { ServicePicture } from './picture_cache';
import type { Data, Done } from './services';
import { settings } from './settings';

declare module './services' {
  interface Services {
    /**
     * The dealer-sales, field-sales and used-car services all have these two paths, each with its own names for the
     * fields.
     */
    '/FileAbout/UploadAttachmentFile': (
      file: Record<string, any>,
    ) => Data<{ id?: string; VImageID?: string; UpdateOn?: string }>;
    '/FileAbout/DeleteAttachmentFile': (file: { nId?: string | number; VImageID?: string | number }) => Done;
  }
}

/** The bill that owns a picture, as the dealer-sales and the used-car service ask for it. */
export interface BillKeys {
  /** The day on which it was created. */
  CreateOn?: string;
  BillNo?: string;
  /** When the picture last changed: part of its file's name. */
  UpdateOn: string;
  /** The picture's own id, for the used-car service. */
  VImageID?: string;
}

/** A picture attached to a bill, small or in full size. */
const attachment =
  (folder: string, endurl?: string) =>
  (id: string | number, inParams: BillKeys): ServicePicture => ({
    id,
    subDir: `${settings.SystemCode}/${folder}`,
    picName: `${id}_${inParams.UpdateOn}`,
    picType: 'jpg',
    inParams,
    endurl,
  });
export const sourceImage = attachment('SourceImage');
/** The service gives the small picture only to a request that has the bill's `CreateOn`, `BillNo` and `UpdateOn`. */
export const thumImage = attachment('ThumImage', '/FileAbout/GetThumImage');
