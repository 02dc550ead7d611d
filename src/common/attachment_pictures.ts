import type { ServicePicture } from './picture_cache';
import type { Data, Done } from './services';
import { settings } from './settings';

declare module './services' {
  interface Services {
    /** Dealer sales, field sales and used cars know these two, each with names of its own for what is sent and told. */
    '/FileAbout/UploadAttachmentFile': (
      file: Record<string, any>,
    ) => Data<{ id?: string; VImageID?: string; UpdateOn?: string }>;
    '/FileAbout/DeleteAttachmentFile': (file: { nId?: string | number; VImageID?: string | number }) => Done;
  }
}

/** The pictures attached to a record of the dealer-sales and the used-car service, small and in full size. */
export interface BillKeys {
  /** The day on which the bill that owns the picture was created. */
  CreateOn?: string;
  BillNo?: string;
  /** Changes with the picture, and with it the file's name. */
  UpdateOn: string;
  VImageID?: string;
}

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
/** The service gives it only for all three keys of the bill. */
export const thumImage = attachment('ThumImage', '/FileAbout/GetThumImage');
