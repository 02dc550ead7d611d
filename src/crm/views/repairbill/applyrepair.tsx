/**
 * @outside Accepts a bill as it was reported: the station only chooses the service type. The page has no button of its own;
 * the window around it sends `submitData`.
 */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { FactRows } from '../../../common/ui/fact_rows';
import { SelectRow } from '../../../common/ui/list_pop';
import { Card, LongRow, Page, Row } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fire, paramsOf, type WindowId } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { readService } from '../../reading';
import { BillState } from '../../repairbill/bill';
import { factsOf, vehicleFacts } from '../../repairbill/facts';
import { reached } from '../../repairbill/reached';
import { taskList } from '../../repairbill/shell';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/applyrepair': {
      params: { vBillNo: string; vStatus: BillState };
      events: { submitData: undefined };
    };
  }
}

const { vBillNo = '', vStatus, parent_id } = paramsOf('crm/views/repairbill/applyrepair');
const serviceType = signal<Entry | null>(null);
const bill = readService('/BillTest/RepairBillQueryDetail', { vBillNo });

const accept = () =>
  submit({
    warn: 'toast',
    checks: [[!serviceType.value, '服务类型不能为空，请重新选择！']],
    post(quiet) {
      // The page is made for reported bills. For any other, the service is told no new state.
      const vStatusNew: BillState | '' = vStatus === BillState.reported ? BillState.accepted : '';
      const data = { vBillNo, vServiceType: serviceType.value!.code, vStatusNew, nRepairGroupId: '' };
      return askService('/BillTest/RepairBillStatusUpdate', data, quiet);
    },
    proof: reached(vBillNo, vStatus, [BillState.accepted], serviceType.value ?? {}),
    changed: () => fire(taskList, 'refreshList'),
    done: '信息提交成功',
    after: () => closeWindow(parent_id as WindowId),
  });

screen('crm/views/repairbill/applyrepair', {
  settings: crmSettings,
  initLoading: bill.load,
  on: { submitData: accept },
  view: () => (
    <Page title="工单详情-受理">
      <Read of={bill}>
        {({ vData = {}, vDataList }) => (
          <Card>
            <SelectRow
              label="服务类型"
              required
              entries={entriesOf(vDataList, 'VSERVICETYPE', 'VSERVICETYPENAME')}
              chosen={serviceType}
            />
            <Row label="送修人">{vData.vCustName}</Row>
            <Row label="手机号">{vData.vCustTel}</Row>
            <LongRow label="来电内容">{vData.vDesc}</LongRow>
            <FactRows of={factsOf(vData, vehicleFacts)} />
          </Card>
        )}
      </Read>
    </Page>
  ),
});
