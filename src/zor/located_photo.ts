import { pickPictures, type Shot, type ShotOptions, takePhoto } from '../common/capture';
import type { Point } from '../common/coordinates';
import { getNowFormatDate } from '../common/dates';
import { imgZoomPercent } from '../common/input';
import { type LocateOptions, located } from '../common/location';
import { writelog } from '../common/log';
import { addressAt, addressText } from '../common/map/places';
import { phone } from '../common/phone';
import { getLocalPicUrl, type Picture, pictureAddress } from '../common/picture_cache';
import { call, type Reply } from '../common/requests';
import { hideMask, showMask } from '../common/ui/mask';
import { tellUser } from '../common/ui/message_box';
import type { Choice } from '../common/ui/photo_grid';
import { makePhotos, type Photo, photoForRequest, pictureOf } from '../common/ui/photos';
import type { Compression } from '../phone/camera';

export type ShotPlace = NonNullable<Shot['place']>;

/** What one kind of photos asks for and sends. */
export interface LocatedPhotoRules<P extends Photo> {
  /** The record that they belong to: what it does not have yet is kept on the phone. */
  owner?: string | (() => string);
  /** The photos have fixed places: what tells these apart. */
  places?: (photo: P) => unknown;
  /** Whether one may be taken now. Says itself why not. */
  gate?: (photo: P) => boolean | Promise<boolean>;
  /** How the phone is located, and what is said when it can't be. */
  locate?: LocateOptions;
  /** Whether the phone is near enough. Says itself why not. */
  near?: (point: Point, photo: P) => boolean;
  /** Stands between the parts of the address. */
  separator?: string;
  camera?: (photo: P) => ShotOptions;
  /** Both sides of the photo are made to fit into so many pixels. */
  fit?: number;
  /** How else it is made small, and in which folder. */
  size?: Compression;
  folder?: string;
  /** The busy mask's text meanwhile. */
  mask?: string;
  upload: {
    path: string;
    /** The request, in the order in which it is signed. */
    data: (file: { name: string; data: string }, place: ShotPlace, photo: P) => object;
    /** What the photo is from now on. */
    read: (reply: Reply, place: ShotPlace, photo: P) => Partial<P>;
    /** The photo counts only when the service can show it again: `read` says as its `picture` how to ask. */
    verify?: boolean;
  };
  remove: { path: string; data: (photo: P) => object };
}

/**
 * Photos that prove where they were taken. Before the camera opens the phone has been located and knows the address; both
 * stay with the photo, however late it is sent. `PhotoGrid` shows them.
 */
export function makeLocatedPhotos<P extends Photo>(rules: LocatedPhotoRules<P>) {
  const { owner, places, folder = '_doc/cusvisit/upload/' } = rules;
  const { upload, remove } = rules;
  const deleted = async (photo: P) => (await call(remove.path, remove.data(photo))).ok;

  const photos = makePhotos<P>({
    owner,
    places,
    async upload({ path, place }, photo) {
      const size = { ...rules.size, ...(rules.fit && { width: await percentFor(path, rules.fit) }) };
      if (rules.mask) showMask(rules.mask);
      const file = await photoForRequest(path, { ...size, to: folder + path.split('/').at(-1) });
      if (rules.mask) hideMask();
      const answer = file && (await call(upload.path, upload.data(file, place!, photo)));
      if (!answer?.ok) return null;
      const stored = upload.read(answer.reply, place!, photo);
      if (!upload.verify || (await pictureAddress(stored.picture!))) return stored;
      await tellUser('图片上传失败，请重新上传！');
      // What could not be taken back is still the service's.
      return (await deleted({ ...photo, ...stored })) ? null : stored;
    },
    async remove(photo) {
      if (!(await deleted(photo))) return false;
      await removeFile(photo.picture);
      return true;
    },
    texts: { remove: '您确认要删除这张照片么？' },
  });

  async function shoot(photo: P, capture: () => Promise<Shot | null>): Promise<void> {
    if (rules.gate && !(await rules.gate(photo))) return;
    const found = await located(rules.locate);
    if (!found.ok || (rules.near && !rules.near(found.point, photo))) return;
    showMask(rules.locate?.mask ?? '正在定位中..');
    const parts = await addressAt(found.point);
    hideMask();
    const shot = await capture();
    const address = parts ? addressText(parts, false, rules.separator) : '';
    const time = getNowFormatDate(new Date());
    if (shot) await photos.send(photo, { ...shot, place: { ...found.point, address, time } });
  }
  return {
    ...photos,
    take: (photo = {} as P) => shoot(photo, () => takePhoto({ title: photo.name, ...rules.camera?.(photo) })),
    pick: (photo = {} as P) =>
      shoot(photo, async () => {
        const [path] = await pickPictures(1);
        return path ? { path } : null;
      }),
  };
}

/** What a tap on a tile of `PhotoGrid` offers: a photo to look at, or a new one if that is allowed. */
export const captureIf =
  (may: () => boolean) =>
  (photo: Photo): Choice[] =>
    pictureOf(photo) ? ['view'] : may() ? ['take', 'pick'] : [];

/** Nothing for a picture that can't be opened: making it smaller fails too, and says so. */
const percentFor = async (path: string, most: number) =>
  imgZoomPercent((await phone.files.url(path)) ?? '', most, most).catch(() => undefined);

/** A deleted photo leaves nothing on the phone. */
async function removeFile(picture?: Picture): Promise<void> {
  if (!picture) return;
  const cached = ({ id, subDir, picName = id, picType = 'a' }: Exclude<Picture, string>) =>
    getLocalPicUrl(subDir, `${picName}.${picType}`);
  const path = typeof picture === 'string' ? picture : cached(picture);
  try {
    if ((await phone.files.kind(path)) !== 'file') return;
    await phone.files.remove(path);
    writelog('deletePic', '删除文件成功');
  } catch {
    writelog('deletePic', '删除文件失败');
  }
}
