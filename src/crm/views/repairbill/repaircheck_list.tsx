/** Reviews of authorisation letters and settlement sheets, looked up by licence plate and only read. */
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
import { reviewList } from '../../repairbill/review_list';

declare module '../../../common/windows' {
  interface Screens {
    /** @outside No screen of this app sends `refreshList`. */
    'crm/views/repairbill/repaircheck_list': { events: { refreshList: undefined } };
  }
}

screen(
  'crm/views/repairbill/repaircheck_list',
  reviewList({
    vQueryFlag: '2',
    field: 'vLicence',
    placeholder: '请输入车牌号',
    openPaper: (vBillNo, vType) => openEMPWindow('crm/views/repairbill/repaircheck_info', { vType, vBillNo }),
  }),
);
