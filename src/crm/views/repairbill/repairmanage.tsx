/** All repair bills of some weeks, by their state and the vehicle's engine. Some can be stopped. */
import { signal } from '@preact/signals';
import { ListFilter } from 'lucide-preact';
import { dayText } from '../../../common/dates';
import { dictionary } from '../../../common/dictionary';
import { showFailure } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { clean } from '../../../common/ui/clean';
import { DateRange, makeDateRange } from '../../../common/ui/date_range';
import { List, wholeList } from '../../../common/ui/list';
import { Button, IconButton, Page, SearchRow } from '../../../common/ui/pieces';
import { type Entry, entriesOf } from '../../../common/widgets/entries';
import { pickOne } from '../../../common/widgets/list_pop';
import { openEMPWindow } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { BillHead, type BillHeadRecord } from '../../repairbill/bill_head';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/repairmanage': { events: { refreshList: undefined; reFrush: undefined } };
  }
}

interface ManagedBill extends BillHeadRecord {
  vAllowStop: string;
}

const all: Entry = { code: '', text: '全部' };
const state = signal(all);
const vEngine = signal('');
const range = makeDateRange({
  start: [dayText(-6), dayText()],
  search: { most: 30, order: '开始日期不可大于结束日期', span: '日期相差不得超过30天' },
});

const bills = wholeList<ManagedBill>({
  fetch: () =>
    askService('/BillTest/ManagerBillQuery', {
      vEngine: vEngine.value,
      vBeginDate: range.begin.value,
      vEndDate: range.end.value,
      vStatue: state.value.code || null,
    }),
  read: ({ vDataList }) => vDataList,
});
const refresh = () => bills.refresh();
const search = () => range.fits() && refresh();

const states = () => dictionary<{ vCode: string; vName: string }>(crmSettings.REZURptBillStatus, showFailure);
async function chooseState() {
  const entries = [all, ...entriesOf(await states(), 'vCode', 'vName')];
  const picked = await pickOne({ title: '工单状态', entries, chosen: state.value });
  if (!picked) return;
  state.value = picked;
  search();
}

const open = (vBillNo: string, vRepairStop: boolean) =>
  openEMPWindow('crm/views/repairbill/repairmanagetab', { vBillNo, vRepairStop });

screen('crm/views/repairbill/repairmanage', {
  settings: crmSettings,
  initLoading: refresh,
  on: { refreshList: refresh, reFrush: refresh },
  view: () => (
    <Page
      title={state.value.text}
      right={<IconButton icon={ListFilter} label="工单状态" on={state.value !== all} onTap={chooseState} />}
      top={
        <>
          <DateRange of={range} />
          <SearchRow value={vEngine} placeholder="请输入发动机号" clean={clean.code} onSearch={search} button="查询" />
        </>
      }
    >
      <List
        of={bills}
        empty="暂无相关内容！"
        row={(bill) => (
          <BillHead
            key={bill.vBillNo}
            of={bill}
            onTap={() => open(bill.vBillNo, false)}
            note={
              String(bill.vAllowStop) === '1' && (
                <Button small kind="danger" onTap={() => open(bill.vBillNo, true)}>
                  终止报修单
                </Button>
              )
            }
          />
        )}
      />
    </Page>
  ),
});
