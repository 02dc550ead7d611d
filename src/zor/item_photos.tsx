import { Info } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { showFailure } from '../common/requests';
import { PhotoGrid } from '../common/ui/photo_grid';
import { type Photo, type Photos, pictureOf } from '../common/ui/photos';
import { Card, IconButton } from '../common/ui/pieces';
import { Poptips } from '../common/ui/tips_pop';

/** Something that has to be photographed. */
export interface PhotoItem<P extends Photo> {
  name: string;
  /** What has to be seen on the photos. */
  about?: string;
  /** The most photos that the item takes; without it, any number. */
  most?: number | string;
  /** Which photos belong to the item, and the fields that a new photo of it starts with. */
  only: (photo: P) => boolean;
  add: Partial<P>;
}

/** Why an item takes no photos, by its state from the service. In all other states it takes them. */
export const itemRefusals: Record<string, string> = {
  '': '此状态不可以上传照片！',
  0: '此状态不可以上传照片！',
  2: '请在上报截止时间内上传照片！',
  3: '已超过可重新上报时间！',
};

/** Whether an item takes one more photo. If not, this function tells the user why. */
export function hasRoom<P extends Photo>({ list }: Photos<P>, { name, most, only }: PhotoItem<P>): boolean {
  if (!most || list.peek().filter(only).length < Number(most)) return true;
  showFailure(`最多上传${most}张${name && `[${name}]`}照片！`);
  return false;
}

interface Props<P extends Photo> {
  photos: Photos<P>;
  item: PhotoItem<P>;
  readOnly?: boolean;
  /** Which of the pictures are the maker's examples. */
  examples?: (photo: P) => boolean;
  children?: ComponentChildren;
}
export const ItemPhotos = <P extends Photo>({ photos, item, readOnly, examples, children }: Props<P>) => {
  const { name, about, most, only, add } = item;
  const count = photos.list.value.filter(only).length;
  return (
    <Card
      title={`${name} ${most ? `${count}/${most}` : count}`}
      note={
        about && <IconButton icon={Info} label={`${name}说明`} onTap={() => Poptips({ title: name, message: about })} />
      }
    >
      <PhotoGrid
        photos={photos}
        only={only}
        add={add}
        choices={(photo) => [pictureOf(photo) ? 'view' : 'take']}
        cross
        readOnly={readOnly}
        examples={examples}
      />
      {children}
    </Card>
  );
};

/** Photos that wait on the phone for an item that is no longer asked for: they can be deleted. */
export function LeftPhotos<P extends Photo>({ photos, items }: { photos: Photos<P>; items: PhotoItem<P>[] }) {
  const isLeft = (photo: P) => !!photo.taken && !items.some(({ only }) => only(photo));
  return photos.list.value.some(isLeft) ? (
    <Card title="不再需要的照片">
      <PhotoGrid photos={photos} only={isLeft} choices={() => ['view', 'remove']} cross />
    </Card>
  ) : null;
}
