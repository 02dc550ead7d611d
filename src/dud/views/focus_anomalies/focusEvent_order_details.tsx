/** A closely followed event, to read. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { eventDetail } from '../../service_exception/event';
import { EventPage } from '../../service_exception/event_page';
import type { EventKeys } from '../../service_exception/services';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/focus_anomalies/focusEvent_order_details': { params: EventKeys };
  }
}

const { errorId = '', billId = '', vehicleId = '' } = paramsOf('dud/views/focus_anomalies/focusEvent_order_details');
const { detail } = eventDetail({ errorId, billId, vehicleId });

screen('dud/views/focus_anomalies/focusEvent_order_details', {
  settings: dudSettings,
  initLoading: () => detail.refresh(),
  view: () => <EventPage title="重点异常详情" of={detail} />,
});
