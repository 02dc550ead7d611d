import './photo_slots.css';
import { pickPictures, takePhoto } from '../../common/capture';
import { getNowFormatDate } from '../../common/dates';
import { imgZoomPercent } from '../../common/input';
import { errorText } from '../../common/log';
import { phone } from '../../common/phone';
import { hideMask, showMask } from '../../common/ui/mask';
import { tellUser } from '../../common/ui/message_box';
import { type Choice, PhotoGrid } from '../../common/ui/photo_grid';
import { makePhotos, type Photo, photoForRequest, pictureOf } from '../../common/ui/photos';
import type { TestDrive } from './record';

/** The four photos of a test drive: what each shows, the field that it is sent in, the id of the stored one. */
const slots = [
  { name: '试驾协议书', field: 'vAttachmentOne', stored: 'imgID01' },
  { name: '驾驶证', field: 'vAttachmentSec', stored: 'imgID02' },
  { name: '人车合照', field: 'vAttachmentThr', stored: 'imgID03' },
  { name: '试驾照', field: 'vAttachmentFur', stored: 'imgID04' },
] as const;
type Stored = Pick<TestDrive, (typeof slots)[number]['stored']>;

const photos = makePhotos({ places: ({ name }) => name });
export const showStored = (ids: Partial<Stored>) =>
  photos.show(
    slots.map(({ name, stored }) => ({
      name,
      picture: ids[stored] ? { id: ids[stored], subDir: 'images' } : undefined,
    })),
  );

/** The photos as a save carries them: a new one as Base64 text, "1" for one that stays, nothing for an empty place. */
export const attachments = (): Partial<TestDrive> =>
  Object.fromEntries(
    slots.map(({ name, field }) => {
      const photo = photos.list.peek().find((one) => one.name === name);
      return [field, photo?.taken?.base64 ?? (photo?.picture ? '1' : '')];
    }),
  );

/** Both sides of a photo fit into this many pixels, since it travels inside the save. */
const most = 1024;

async function appendFile(photo: Photo, path: string | undefined): Promise<void> {
  if (!path) return;
  showMask('正在处理图片...');
  try {
    const width = await imgZoomPercent((await phone.files.url(path)) ?? '', most, most);
    const to = `_doc/tmp/image/${getNowFormatDate(new Date())}.compress.jpg`;
    const small = await photoForRequest(path, { quality: 90, width, to });
    if (small) photos.send(photo, { path: to, base64: small.data });
  } catch (error) {
    phone.dialogs.toast(`读取拍照文件错误：${errorText(error)}`);
  } finally {
    hideMask();
  }
}

const choices = (photo: Photo): Choice[] => [
  { name: '拍照', act: async () => appendFile(photo, (await takePhoto({ title: photo.name }))?.path) },
  { name: '从相册选择', act: async () => appendFile(photo, (await pickPictures())[0]) },
  {
    name: '查看大图',
    act: () => (pictureOf(photo) ? photos.view(photo) : tellUser('请先选择图片或拍照！')),
  },
];

export const PhotoSlots = ({ readOnly }: { readOnly?: boolean }) => (
  <div class="drive-photos">
    <PhotoGrid photos={photos} choices={readOnly ? undefined : choices} readOnly={readOnly} />
  </div>
);
