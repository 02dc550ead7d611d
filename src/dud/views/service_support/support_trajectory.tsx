/** What happened to a support request, step by step. */
import { screen } from '../../../common/screen';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { Card, Page } from '../../../common/ui/pieces';
import { Timeline } from '../../../common/ui/timeline';
import { paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, operator } from '../../service';
import { stepOf } from '../../steps';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/support_trajectory': { params: { vBillNo: string } };
  }
}

const { vBillNo = '' } = paramsOf('dud/views/service_support/support_trajectory');
const steps = wholeList({
  fetch: () => askSupport('/sup/app/getSupportTrack', { ...operator(), vBillNo }),
  read: ({ data }) => data,
});

screen('dud/views/service_support/support_trajectory', {
  settings: dudSettings,
  initLoading: () => steps.refresh(),
  view: () => (
    <Page title="支持轨迹">
      {steps.rows.value.length > 0 && (
        <Card title={vBillNo}>
          <Timeline of={steps.rows.value.map(stepOf)} />
        </Card>
      )}
      <ListEnd of={steps} empty="还没有处理记录" />
    </Page>
  ),
});
