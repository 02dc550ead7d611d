/** Bills whose authorisation letter or settlement sheet is reviewed: stations apply here, the maker decides. */
import { menuParam } from '../../../common/menu_param';
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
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

const { vOprtType = '0' } = menuParam<{ vOprtType: Side }>() ?? {};

screen(
  'crm/views/repairbill/attorney_list',
  reviewList({
    vQueryFlag: '1',
    field: 'vEngine',
    placeholder: '请输入发动机号',
    openPaper: (vBillNo, vType) => openEMPWindow('crm/views/repairbill/attorney_check', { vType, vBillNo, vOprtType }),
  }),
);
