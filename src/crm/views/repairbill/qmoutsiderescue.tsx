/** Repairs that were applied for earlier, by how the vehicle comes. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { List, wholeList } from '../../../common/ui/list';
import { Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { ArrivalTabs, loadArrivalTypes } from '../../repairbill/arrival_types';
import { BillHead } from '../../repairbill/bill_head';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/qmoutsiderescue': {
      /** How the vehicles came: 1 into the station, 2 by a rescue. The menu doesn't say. */
      params: { vServiceType?: number };
    };
  }
}

const type = signal(String(paramsOf('crm/views/repairbill/qmoutsiderescue').vServiceType ?? 1));
const applications = wholeList({
  fetch: () => askService('/BillTest/ApplyBillQuery', { vServiceType: Number(type.peek()), vStatus: '' }),
  read: ({ vDataList }) => vDataList,
});

screen('crm/views/repairbill/qmoutsiderescue', {
  settings: crmSettings,
  initLoading() {
    applications.refresh();
    return loadArrivalTypes({ newest: true });
  },
  view: () => (
    <Page title="报修历史" top={<ArrivalTabs active={type} onChoose={() => applications.restart()} />}>
      <List
        of={applications}
        empty="暂无相关内容！"
        row={(application) => <BillHead key={application.vBillNo} of={application} />}
      />
    </Page>
  ),
});
