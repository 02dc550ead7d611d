/** The photos of an order's contract. */
import { phone } from '../../../common/phone';
import { call } from '../../../common/requests';
import { paramsOf } from '../../../common/windows';
import { photoScreen } from '../../attachments/photo_screen';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/order/order_contract': {
      params: {
        vOrderID: string;
        /**
         * What the user may do with the photos. "1": everything; "2": only look; "0": look and add remarks; else
         * everything but add new ones.
         */
        isCanUpload: string;
      };
    };
  }
}

const { vOrderID = '', isCanUpload } = paramsOf('zuv/views/order/order_contract');
const canAdd = isCanUpload === '1';

photoScreen('zuv/views/order/order_contract', {
  title: '合同照片',
  id: vOrderID,
  list: (options) => call('/Order/GetPhotoListForOrder', { vOrderID }, options),
  upload: (photo, options) => call('/Order/UploadOrderContractFile', photo, options),
  remove: (nId, options) => call('/Order/DeleteOrderContractFile', { nMainId: vOrderID, nId }, options),
  remark: (remark, options) => call('/Order/UpdatePhotoRemarkForOrder', remark, options),
  canAdd,
  choices() {
    if (isCanUpload === '2') return ['view'];
    return isCanUpload === '0' ? ['view', 'remark'] : ['view', 'remove', 'retake', 'repick', 'remark'];
  },
  add: (photos) => (canAdd ? photos.take({ kind: 'OrderContract' }) : phone.dialogs.toast('此订单状态不可上传照片！')),
});
