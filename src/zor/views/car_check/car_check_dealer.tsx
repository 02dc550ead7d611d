/** What the stock checks of a dealer's sales outlets have found. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { entriesOf } from '../../../common/ui/entries';
import { Tabs } from '../../../common/ui/pieces';
import { makeHistory } from '../../car_check/history';
import { kindTabs, type VehicleKind, vehicleKinds } from '../../car_check/kinds';
import { roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/car_check_dealer': { events: { refreshData: undefined } };
  }
}

/** "B10": a dealer. @outside Any of the user's organisations may say so, not only the one of `getBussinessInfo`. */
const vOrgType = roleOf('dea') ? 'B10' : '';
const kind = signal<VehicleKind>('02');

const history = makeHistory({
  label: '网点',
  async places() {
    const answer = await call('/SysCommon/GetAllBranchListForCheck', { vBranchType: '1' });
    return answer.ok ? entriesOf(answer.reply.datalist, 'BRANCHCODE', 'BRANCHNAME') : undefined;
  },
  query: (outlet, filterSign) => ({
    vDealerID: outlet?.DEALERID ?? '',
    filterSign,
    vOrgType,
    vPointID: outlet?.BRANCHID ?? '',
    vPointCode: outlet?.BRANCHCODE ?? '',
    vQueryType: vehicleKinds[kind.peek()].queryType,
    vCheckType: kind.peek(),
    vDealerCode: outlet?.DEALERCODE ?? '',
  }),
  photosOf: (outlet) => ({
    NWHID: outlet?.BRANCHID ?? '',
    VWHCODE: outlet?.DEALERCODE ?? '',
    VTARGETCODE: outlet?.BRANCHCODE ?? '',
    vAppType: '1',
  }),
});

screen('zor/views/car_check/car_check_dealer', {
  settings: zorSettings,
  initLoading: history.start,
  on: { refreshData: history.reread },
  view: () => history.view(<Tabs active={kind} onChoose={history.restart} tabs={kindTabs} />),
});
