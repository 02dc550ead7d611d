/** What the stock-in and stock-out scanner has to say, above its camera. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { type ScanMessage, showScanMessage } from '../../car_scan/over_scanner';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_in_out_stock/car_in_out_stock_message': { params: ScanMessage };
  }
}

screen('zor/views/car_in_out_stock/car_in_out_stock_message', {
  initLoading: () => showScanMessage(paramsOf('zor/views/car_in_out_stock/car_in_out_stock_message')),
});
