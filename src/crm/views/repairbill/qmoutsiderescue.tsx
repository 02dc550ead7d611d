/** Repairs that were applied for earlier, by how the vehicle comes. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { List, wholeList } from '../../../common/ui/list';
import { Entry, Page, Tag } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { ArrivalTabs, loadArrivalTypes } from '../../repairbill/arrival_types';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/qmoutsiderescue': { params: { vServiceType?: number } };
  }
}

interface Application {
  vBillNo: string;
  vCustName: string;
  vCustTel: string;
  vLicence: string;
  vStatusName: string;
  vAddress: string;
  dCreateTime: string;
}

const type = signal(String(paramsOf('crm/views/repairbill/qmoutsiderescue').vServiceType ?? 1));
const applications = wholeList<Application>({
  fetch: () => askService('/BillTest/ApplyBillQuery', { vServiceType: Number(type.peek()), vStatus: '' }),
  read: ({ vDataList }) => vDataList,
});

screen('crm/views/repairbill/qmoutsiderescue', {
  settings: crmSettings,
  initLoading() {
    applications.refresh();
    return loadArrivalTypes();
  },
  view: () => (
    <Page title="报修历史" top={<ArrivalTabs active={type} onChoose={() => applications.restart()} />}>
      <List
        of={applications}
        empty="暂无相关内容！"
        row={({ vBillNo, vCustName, vCustTel, vLicence, vStatusName, vAddress, dCreateTime }) => (
          <Entry key={vBillNo} title={vBillNo} tags={<Tag>{vStatusName}</Tag>}>
            <span>{[vCustName, vCustTel, vLicence].join(' / ')}</span>
            <span class="one-line">{vAddress}</span>
            <small>{dCreateTime}</small>
          </Entry>
        )}
      />
    </Page>
  ),
});
