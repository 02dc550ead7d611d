import type { Check } from '../../common/checks';
import { isNumber } from '../../common/text';
import type { TagKind } from '../../common/ui/pieces';

/** What a service station tells of itself. Each item is reviewed by itself. */
export interface StationItem {
  /** Empty until the service has got to know the station. */
  id?: string | number;
  submitType: string;
  title: string;
  /** "01" only to read, "02" a place on the map, "03" a telephone number, "04" photos, "05" photos and a text. */
  showType: '01' | '02' | '03' | '04' | '05';
  auditStatus?: string;
  auditName?: string;
  auditFailRemark?: string;
  remark?: string;
  /** How many photos it takes, and how wide they are. */
  npicture?: string;
  vTargetWith?: string;
  vDealerName?: string;
  address?: string;
  nlon?: string | number;
  nlat?: string | number;
  phone?: string;
  otherRemark?: string;
}
export interface StationGroup {
  reviewName: string;
  items?: StationItem[] | null;
}

export interface Place {
  /** 0 or nothing: no place. */
  lng: string | number;
  lat: string | number;
  address: string;
}

const colours: Record<string, TagKind> = { '02': 'done', '03': 'wrong' };
export const filterStatusColor = (auditStatus = ''): TagKind => colours[auditStatus] ?? 'fact';

interface Filled {
  text: string;
  place: Place;
  photos: readonly { id?: string | number }[];
}
/** What an item sends when it is submitted, and what must be there first. */
export function submissionOf(item: StationItem, { text, place, photos }: Filled): { checks: Check[]; data: object } {
  const { id: nSubmitID, submitType: vSubmitType, title, showType } = item;
  const data = { nSubmitID, vSubmitType, vSubmitContent: '' };
  if (showType === '02')
    return {
      checks: [[!Number(place.lng) || !Number(place.lat), `请选择${title}`]],
      data: { ...data, nLon: place.lng, nLat: place.lat, vSubmitContent: place.address },
    };
  if (showType === '03')
    return { checks: [[!isNumber(text), `请填写正确的${title}(纯数字)`]], data: { ...data, vSubmitContent: text } };
  const worded = showType === '05';
  return {
    checks: [
      [!photos.length, `请上传${title}图片！`],
      [photos.some(({ id }) => !id), '还有照片没有上传完成，请稍候或重新上传！'],
      [worded && !text.trim(), `请填写${title}`],
    ],
    data: { ...data, vSubmitContent: worded ? text : '', nPicList: photos.map(({ id }) => id) },
  };
}
