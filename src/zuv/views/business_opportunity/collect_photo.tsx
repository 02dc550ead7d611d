/** The photos of an opportunity: special vehicles, vehicles whose certificate can't be read, and scans of certificates. */
import { call } from '../../../common/requests';
import { suiPopNew } from '../../../common/ui/list_pop';
import { askRemark } from '../../../common/ui/text_box';
import { paramsOf } from '../../../common/windows';
import { photoScreen, unreadable } from '../../attachments/photo_screen';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/business_opportunity/collect_photo': {
      params: {
        cusID: string;
        /** "O": it has been ordered, and keeps its photos. */
        hopeDegree: string;
      };
    };
  }
}

const { cusID = '', hopeDegree } = paramsOf('zuv/views/business_opportunity/collect_photo');

/** Scans come from the certificate camera, which alone can replace them. */
const scans = ['ocrIdCard', 'ocrBusinessCard'];
const special = 'tsc';
/** @outside The codes: here `kind` and `way` say what to do. */
const additions = [
  { code: '06', text: '特殊车拍照', kind: special, way: 'take' },
  { code: '08', text: '无法识别证件车拍照', kind: unreadable, way: 'take' },
  { code: '07', text: '特殊车选择照片', kind: special, way: 'pick' },
  { code: '09', text: '无法识别证件车选择照片', kind: unreadable, way: 'pick' },
] as const;

photoScreen('zuv/views/business_opportunity/collect_photo', {
  title: '图片附件',
  id: cusID,
  list: (options) => call('/Tracking/GetPhotoList', { cusID }, options),
  upload: (photo, options) => call('/FileAbout/UploadAttachmentFile', photo, options),
  remove: (nId, options) => call('/FileAbout/DeleteAttachmentFile', { nId }, options),
  remark: (remark, options) => call('/Tracking/UpdatePhotoRemark', remark, options),
  canAdd: true,
  choices({ kind }) {
    if (hopeDegree === 'O') return ['view', 'remark'];
    return scans.includes(kind) ? ['view', 'remove', 'remark'] : ['view', 'remove', 'retake', 'repick', 'remark'];
  },
  add: (photos) =>
    suiPopNew({
      title: '添加照片',
      entries: additions,
      callback({ kind, way }) {
        if (kind === special) return photos[way]({ kind });
        askRemark('', true, (remark) => {
          photos[way]({ kind, remark });
          return true;
        });
      },
    }),
});
