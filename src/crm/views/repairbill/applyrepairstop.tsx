/** Stops a repair bill before the repair is complete, with a reason and a description. The shell's button submits it. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { FactRows } from '../../../common/ui/fact_rows';
import { SelectRow } from '../../../common/ui/list_pop';
import { tellUser } from '../../../common/ui/message_box';
import { Card, Page, TextRow } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { readService } from '../../reading';
import { ServiceType, type TabParams } from '../../repairbill/bill';
import { factsOf, vehicleFacts } from '../../repairbill/facts';
import { filledIn } from '../../repairbill/reached';
import { shell } from '../../repairbill/shell';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/applyrepairstop': { params: TabParams; events: { submitData: undefined } };
  }
}

const { vBillNo = '' } = paramsOf('crm/views/repairbill/applyrepairstop');
const bill = readService(
  '/BillTest/RepairBillQueryDetail',
  { vBillNo },
  {
    onRead: () => tellUser('申请提交后，抽查不合格的申请将予以撤回，3天内可申诉，超时未申诉负激励500元/单'),
  },
);
const reason = signal<Entry | null>(null);
const description = signal('');

function stop() {
  const { vStatus, vServiceType } = bill.data.value?.vData ?? {};
  const data = { vBillNo, vStopType: reason.value?.code ?? '', vStopBillReason: description.value };
  const stopped = { vStatus, vStopTypeName: reason.value?.text, vStopReason: description.value };
  return submit({
    warn: 'toast',
    checks: [
      [!reason.value, '终止原因不能为空，请重新选择！'],
      [!description.value, '终止原因描述不能为空，请重新输入！'],
    ],
    post: (quiet) => askService('/BillTest/StopBill', data, quiet),
    proof: filledIn(vBillNo, stopped),
    changed(isDone) {
      // With the bill its rescue has ended too: the phone stops following it.
      if (isDone && vServiceType === ServiceType.rescue)
        fire('crm/views/REZUInitPage', 'removeBillFromCache', { vBillNo });
      fire('crm/views/repairbill/repairmanage', 'refreshList');
    },
    done: '信息提交成功',
    after: () => closeWindow(shell),
  });
}

screen('crm/views/repairbill/applyrepairstop', {
  settings: crmSettings,
  initLoading: bill.load,
  on: { submitData: stop },
  view: () => (
    <Page>
      <Read of={bill}>
        {({ vData, vDataList2 }) => (
          <>
            <Card>
              <FactRows of={factsOf(vData, vehicleFacts)} />
            </Card>
            <Card>
              <SelectRow
                label="终止原因"
                required
                entries={entriesOf(vDataList2, 'VSTOPTYPE', 'VSTOPTYPENAME')}
                chosen={reason}
              />
              <TextRow label="终止原因描述" required placeholder="请输入终止原因" value={description} />
            </Card>
          </>
        )}
      </Read>
    </Page>
  ),
});
