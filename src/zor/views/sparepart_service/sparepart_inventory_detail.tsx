/** What one warehouse holds of a spare part. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { List, wholeList } from '../../../common/ui/list';
import { Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { StockEntry } from '../../sparepart_service/stock';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_inventory_detail': {
      params: { vSpaKey: string; vWHCode: string; lng: number; lat: number };
    };
  }
}

const {
  vSpaKey = '',
  vWHCode = '',
  lng = 0,
  lat = 0,
} = paramsOf('zor/views/sparepart_service/sparepart_inventory_detail');
const shelves = wholeList({
  fetch: () => call('/SparepartService/GetSparepartStockList', { vSpaKey, vWHCode, vLng: lng, vLat: lat }),
  read: ({ datalist1 }) => datalist1,
});

screen('zor/views/sparepart_service/sparepart_inventory_detail', {
  settings: zorSettings,
  initLoading: shelves.pull,
  view: () => (
    <Page title="仓库库存">
      <List
        of={shelves}
        empty="该仓库暂无库存"
        row={({ VSPACODE, VSPANAME, VWHNAME, VLOCATION, VUNIT, NCOUNT }, at) => (
          <StockEntry
            key={at}
            title={VSPANAME}
            count={NCOUNT}
            facts={{ 备件号: VSPACODE, 仓库: VWHNAME, 货位: VLOCATION, 单位: VUNIT }}
          />
        )}
      />
    </Page>
  ),
});
