/** What the stock checks of the user's conversion warehouses have found. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { makeHistory } from '../../car_check/history';
import { warehouseEntries } from '../../reference';
import { getBussinessInfo, operatorId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/car_check_sh': { events: { refreshData: undefined } };
  }
}

const vOrgType = getBussinessInfo()?.ORGTYPE ?? '';

const history = makeHistory({
  label: '仓库',
  async places() {
    // @outside The routine `GetPersonRelWHInfo` isn't used here, as it also stores the warehouses on the phone.
    const answer = await call('/SysCommon/GetPersonRelWHInfo', { UserID: operatorId() });
    return answer.ok ? warehouseEntries(answer.reply.data?.warehouse ?? []) : undefined;
  },
  query: (warehouse, filterSign) => ({
    vCheckType: '04',
    filterSign,
    vOrgType,
    // The service keeps these checks under the property warehouse.
    vStorageID: warehouse?.VPROPERTYWHID ?? '',
    vStorageCode: warehouse?.WHCODE ?? '',
  }),
  photosOf: (warehouse) => ({
    NWHID: warehouse?.WHID ?? '',
    VWHCODE: warehouse?.WHCODE ?? '',
    VTARGETCODE: '',
    vAppType: '2',
  }),
});

screen('zor/views/car_check/car_check_sh', {
  settings: zorSettings,
  initLoading: history.start,
  on: { refreshData: history.reread },
  view: () => history.view(),
});
