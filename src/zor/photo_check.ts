import type { Check } from '../common/checks';
import type { Photo } from '../common/ui/photos';

/** What a dealer's premises are checked by: items that he photographs and hands in one by one. */

export interface CheckPhoto extends Photo {
  /** The maker's picture of what is expected. It lies among the dealer's photos, to be looked at together with them. */
  isExample?: boolean;
}

/** What an item's photos still lack before it can be handed in. */
export function photoChecks(photos: Photo[], fewest = 1): Check[] {
  return [
    [!photos.length, '请先上传图片！'],
    [photos.length < fewest, `请上传[${fewest}]张图片！`],
    [photos.some(({ taken }) => taken), '还有照片没有上传完成，请稍候或重新上传！'],
  ];
}
