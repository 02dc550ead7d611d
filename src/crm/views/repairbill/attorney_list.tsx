/** Bills whose authorisation letter or settlement sheet is reviewed: stations apply here, the maker decides. */
import { screen } from '../../../common/screen';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { reviewList } from '../../repairbill/review_list';
import type { Side } from '../../repairbill/reviews';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/attorney_list': {
      /** The menu item's own parameters, as JSON text. */
      params: { MenuParam?: string };
      events: { refreshList: undefined };
    };
  }
}

const { MenuParam } = paramsOf('crm/views/repairbill/attorney_list');
const { vOprtType = '0' }: { vOprtType?: Side } = JSON.parse(MenuParam || '{}');

screen(
  'crm/views/repairbill/attorney_list',
  reviewList({
    vQueryFlag: '1',
    field: 'vEngine',
    placeholder: '请输入发动机号',
    openPaper: (vBillNo, vType) => openEMPWindow('crm/views/repairbill/attorney_check', { vType, vBillNo, vOprtType }),
  }),
);
