/** The events that the user follows closely, counted by type. */
import { screen } from '../../../common/screen';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { Card, Page } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { EventTypes } from '../../event_types';
import { askSupport, supportUser } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/focus_anomalies/focus_events': object;
  }
}

const types = wholeList({
  fetch() {
    const { id: nUserId, ncompany: nCompany } = supportUser();
    return askSupport('/interven/follow/getFollow', { nUserId, nCompany });
  },
  read: ({ data }) => data,
});

screen('dud/views/focus_anomalies/focus_events', {
  settings: dudSettings,
  initLoading: () => types.refresh(),
  view: () => (
    <Page title="重点异常">
      {types.rows.value.length > 0 && (
        <Card>
          <EventTypes
            of={types.rows.value.map(({ typeId, typeName, nnum }) => ({ id: typeId, name: typeName, count: nnum }))}
            onlyFilled
            onTap={({ id, name }) =>
              openEMPWindow('dud/views/focus_anomalies/focusEvent_order_list', { typeId: id, typeName: name })
            }
          />
        </Card>
      )}
      <ListEnd of={types} empty="没有重点异常" />
    </Page>
  ),
});
