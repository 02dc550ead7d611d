/** The market activities that the dealers of an office plan, for the office to review. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
import { makePlanSearch } from '../../market_activity/plans';
import { officeMarks } from '../../review_state';
import { roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/market_activity/market_activitycheck': {
      /** @outside Without `update` the list stays as it is. */
      events: { updateList: { update?: boolean } };
    };
  }
}

const vOrgan = roleOf('sdc')?.organisation.BUSSINESSID ?? '';
const { query, view } = makePlanSearch({
  title: '市场活动审核',
  fetch: (asked) => call('/MarketActivity/GetActivityCheckList', { vOrgan, ...asked }),
  clears: true,
  marks: officeMarks,
  open: ({ VBILLNO: vBillNo = '' }) => openEMPWindow('zor/views/market_activity/market_check_detail', { vBillNo }),
});

screen('zor/views/market_activity/market_activitycheck', {
  settings: zorSettings,
  initLoading: query,
  on: { updateList: ({ update }) => update === true && query() },
  view,
});
