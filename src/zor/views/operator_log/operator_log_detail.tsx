/** One vehicle's scans in a conversion warehouse. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { type DetailParams, makeLogDetail } from '../../operator_log/log';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/operator_log/operator_log_detail': { params: DetailParams };
  }
}

screen('zor/views/operator_log/operator_log_detail', {
  settings: zorSettings,
  ...makeLogDetail(paramsOf('zor/views/operator_log/operator_log_detail')),
});
