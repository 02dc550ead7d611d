/** The vehicles at each stage of their delivery. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import type { DeliveryRole } from '../../delivery/roles';
import { makeStatistics } from '../../delivery/statistics';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/delivery_statistics': { params: DeliveryRole };
  }
}

screen('zor/views/car_check/delivery_statistics', {
  settings: zorSettings,
  ...makeStatistics(paramsOf('zor/views/car_check/delivery_statistics')),
});
