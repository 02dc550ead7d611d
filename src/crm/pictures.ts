import { dictionary } from '../common/dictionary';
import { phone } from '../common/phone';
import { pictureAddress, type ServicePicture } from '../common/picture_cache';
import { hideMask, showMask } from '../common/ui/mask';
import type { Photo, Photos } from '../common/ui/photos';
import { crmSettings } from './crm_app_settings';

/** What the station has to photograph at a repair. */
export interface PictureClass {
  vCode: string;
  vName: string;
  vDesc: string;
  vMustFill?: string;
  nMaxNum?: number | string;
  /** "1": not for photos that wait on the phone. */
  vOnlineUse?: string;
  /** "01", "02", "03": a code is scanned with the photo; "03" is a member's benefit code. */
  vScanType?: string;
  vTargetWidth?: string;
}
/** The classes of a service type; the sign-in has stored them, so they are there without a line too. */
export const pictureClasses = (serviceType: string, failed?: (text: string) => void) =>
  dictionary<PictureClass>(crmSettings.REZUPicClass + serviceType, failed);

/** A picture of the after-sales service, in the module's own folders. `endurl` is its path there. */
export const servicePicture = (id: string | number, endurl: string, thumbnail = false): ServicePicture => ({
  id,
  endurl,
  subDir: crmSettings.REZUCachePicDir + (thumbnail ? '/ThumImage' : ''),
  picType: 'jpg',
});

/** A photo as the service lists it. */
export interface StoredPhoto {
  nPicId: string | number;
  vPicUrl: string;
  vPicUrlThumbnail: string;
}
export const picturesOf = ({ nPicId, vPicUrl, vPicUrlThumbnail }: StoredPhoto) => ({
  small: servicePicture(nPicId, vPicUrlThumbnail, true),
  full: servicePicture(nPicId, vPicUrl),
});

/** Fetches the small pictures of a screen, and tells how many can't be had. */
export async function fetchSmall(pictures: ServicePicture[]): Promise<void> {
  const there = await Promise.all(pictures.map((picture) => pictureAddress(picture)));
  const missing = there.filter((address) => !address).length;
  if (missing) phone.dialogs.toast(`${pictures.length}张图片加载完毕，有${missing}张下载失败！`);
}
export const lostFull = () => phone.dialogs.toast('下载大图失败，请重新下载！');
/** Opens a photo once its full picture is there. */
export async function viewFull<P extends Photo>(photos: Pick<Photos<P>, 'view'>, photo: P): Promise<void> {
  showMask();
  const there = photo.taken || !photo.full || (await pictureAddress(photo.full));
  hideMask();
  if (there) photos.view(photo);
  else lostFull();
}
