import { dictionary } from '../common/dictionary';
import { phone } from '../common/phone';
import { getPicUrlWithCache, pictureAddress, type ServicePicture, vUrlEmpty } from '../common/picture_cache';
import { CALL_URL_ERR, type CallStatus } from '../common/requests';
import { isNullOrEmpty } from '../common/text';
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

type Heard = (path: string, status: CallStatus) => void;
/** Answers once, when the picture is on the phone or can't be had. Returns at once where its file lies or will lie. */
export function GetSourceImage(
  reload: '0' | '1',
  thumbnail: '0' | '1',
  id: string | number,
  inParams: object | null,
  endurl: string,
  callback: Heard,
  host?: string,
): string | undefined {
  const heard: Heard = (path, status) => {
    if (status === CALL_URL_ERR || path !== vUrlEmpty) callback(path, status);
  };
  const options = { ...servicePicture(id, endurl, thumbnail === '1'), inParams, reload };
  return getPicUrlWithCache(id, options, heard, host ?? crmSettings.host, endurl);
}
export function GetImage(id: string | number, endurl: string, callback: Heard): void {
  if (isNullOrEmpty(id) || isNullOrEmpty(endurl)) callback('图片入参不能存在空值', CALL_URL_ERR);
  else GetSourceImage('0', '0', id, null, endurl, callback);
}
