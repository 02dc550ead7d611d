/** The closely followed events of one type. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, supportUser } from '../../service';
import { keysOf } from '../../service_exception/event';
import { EventList, eventList } from '../../service_exception/event_list';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/focus_anomalies/focusEvent_order_list': { params: { typeId?: string; typeName?: string } };
  }
}

const { typeId = '', typeName = '全部重点异常' } = paramsOf('dud/views/focus_anomalies/focusEvent_order_list');
const events = eventList(() => {
  const { id: nUserId, ncompany: nCompany } = supportUser();
  return askSupport('/interven/follow/getFollowList', { id: typeId, nUserId, nCompany });
});

screen('dud/views/focus_anomalies/focusEvent_order_list', {
  settings: dudSettings,
  initLoading: () => events.refresh(),
  view: () => (
    <Page title={typeName}>
      <EventList
        of={events}
        empty="没有重点异常"
        hasStation
        onTap={(row) => openEMPWindow('dud/views/focus_anomalies/focusEvent_order_details', keysOf(row))}
      />
    </Page>
  ),
});
