/** All repair bills of some weeks, by their state and the vehicle's engine. Some can be stopped. */
import { dayText } from '../../../common/dates';
import { dictionary } from '../../../common/dictionary';
import { showFailure } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { makeDateRange } from '../../../common/ui/date_range';
import { entriesOf } from '../../../common/ui/entries';
import { Button } from '../../../common/ui/pieces';
import { openEMPWindow } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { BillHead } from '../../repairbill/bill_head';
import { billSearch } from '../../repairbill/bill_search';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/repairmanage': { events: { refreshList: undefined; reFrush: undefined } };
  }
}

async function loadStates() {
  const states = await dictionary<{ vCode: string; vName: string }>(crmSettings.REZURptBillStatus, showFailure);
  if (states.length) return entriesOf(states, 'vCode', 'vName');
}
const open = (vBillNo: string, vRepairStop: boolean) =>
  openEMPWindow('crm/views/repairbill/repairmanagetab', { vBillNo, vRepairStop });

screen(
  'crm/views/repairbill/repairmanage',
  billSearch({
    placeholder: '请输入发动机号',
    range: makeDateRange({
      start: [dayText(-6), dayText()],
      search: { most: 30, order: '开始日期不可大于结束日期', span: '日期相差不得超过30天' },
    }),
    states: { title: '工单状态', load: loadStates },
    fetch: ({ text, state, ...days }) =>
      askService('/BillTest/ManagerBillQuery', { vEngine: text, ...days, vStatue: state }),
    row: (bill) => {
      const { vBillNo = '', vAllowStop } = bill;
      return (
        <BillHead key={vBillNo} of={bill} onTap={() => open(vBillNo, false)}>
          {vAllowStop === '1' && (
            <div class="entry-buttons">
              <Button kind="danger" onTap={() => open(vBillNo, true)}>
                终止报修单
              </Button>
            </div>
          )}
        </BillHead>
      );
    },
  }),
);
