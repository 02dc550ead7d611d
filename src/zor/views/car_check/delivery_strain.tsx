/** The vehicles at each stage of their delivery, one family at a time. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import type { DeliveryRole } from '../../delivery/roles';
import { type Family, makeStatistics } from '../../delivery/statistics';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/delivery_strain': { params: DeliveryRole };
  }
}

screen('zor/views/car_check/delivery_strain', {
  settings: zorSettings,
  ...makeStatistics(paramsOf('zor/views/car_check/delivery_strain'), signal<Family>('QY')),
});
