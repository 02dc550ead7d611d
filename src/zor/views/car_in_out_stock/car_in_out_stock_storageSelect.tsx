/** The warehouses to choose from, above the scanner. */
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { entriesOf } from '../../../common/ui/entries';
import { paramsOf } from '../../../common/windows';
import { placeOf } from '../../car_scan/entry';
import { openWarehouses } from '../../car_scan/warehouse_pop';
import type { Warehouse } from '../../services';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_in_out_stock/car_in_out_stock_storageSelect': {
      params: {
        /** @outside */
        nOperatorID: string;
        /** The warehouse that the user is scanning for. */
        vStorageID: string;
        storageList: Warehouse[];
        returnPageID: string;
      };
    };
  }
}

const params = paramsOf('zor/views/car_in_out_stock/car_in_out_stock_storageSelect');

screen('zor/views/car_in_out_stock/car_in_out_stock_storageSelect', {
  initLoading: () =>
    openWarehouses({
      entries: entriesOf(params.storageList, 'WHID', 'WHNAME'),
      chosen: { code: params.vStorageID ?? '' },
      isPage: true,
      callback(chosen) {
        if (params.returnPageID) phone.windows.fire(params.returnPageID, 'setStorageInfo', placeOf(chosen));
      },
    }),
});
