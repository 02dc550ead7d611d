/** How many repairs were reported at each member of the service network, and through which channel. */
import { type Signal, signal } from '@preact/signals';
import { dayText } from '../../../common/dates';
import { screen } from '../../../common/screen';
import { nextSort, type Sorted, sortRows } from '../../../common/sort';
import { DateRange, makeDateRange } from '../../../common/ui/date_range';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { listOf, pickOne } from '../../../common/ui/list_pop';
import { Page, TitleChoice } from '../../../common/ui/pieces';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { crmSettings } from '../../crm_app_settings';
import { arrivalTypes, loadArrivalTypes } from '../../repairbill/arrival_types';
import type { MemberCount } from '../../repairbill/services';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/report/repair_bill_list': object;
  }
}

const all: Entry = { code: '', text: '全部' };
/**
 * The chosen service type: rescues, until the user chooses another one.
 * @outside The list of service types has another name for them.
 */
const type = signal<Entry>({ code: '2', text: '站外救援' });
/** The chosen network member; its name is the heading of the table's first column. */
const branch = signal<Entry>({ code: '', text: '网员单位名称' });
const branches = signal<Entry[]>([]);
const range = makeDateRange({
  start: [dayText(), dayText()],
  pick: { most: 31, order: '起始日期不能大于结束日期', span: '查询日期不能超过31天' },
  onPick: () => counts.refresh(),
});

/** The column whose heading shows the sort mark. When the user takes the mark away, the rows keep their last order. */
const mark = signal<Sorted>();
const order = signal<Sorted>();
function sort(key: string) {
  mark.value = nextSort(mark.peek(), key);
  order.value = mark.peek() ?? order.peek();
}

const counts = wholeList({
  fetch: () =>
    askService('/BillTest/GetBranchRepairBillReport', {
      vBeginDate: range.begin.peek(),
      vEndDate: range.end.peek(),
      nBranchId: branch.peek().code,
      vServiceType: type.peek().code,
    }),
  read({ vDataList }) {
    mark.value = undefined;
    order.value = undefined;
    return vDataList;
  },
});

async function loadBranches() {
  const answer = await askService('/BillTest/GetBranchList');
  if (answer.ok) branches.value = entriesOf(answer.reply.vDataList, 'nId', 'vBranchName');
}
/**
 * Lets the user choose from a list, which is loaded first if it isn't there yet. When he chooses something else than
 * before, the counts are read anew.
 */
const chooser =
  (title: string, chosen: Signal<Entry>, list: Signal<Entry[]>, load: () => Promise<void>) => async () => {
    const offered = async () => {
      if (!list.peek().length) await load();
      return list.peek().length ? list.peek() : undefined;
    };
    const entries = await listOf(offered, title);
    const picked = entries && (await pickOne({ title, entries: [all, ...entries], chosen: chosen.peek() }));
    if (!picked || picked.code === chosen.peek().code) return;
    chosen.value = picked;
    counts.refresh();
  };
const chooseType = chooser('服务类型', type, arrivalTypes, loadArrivalTypes);
const chooseBranch = chooser('网员单位', branch, branches, loadBranches);

const columns = (): Column<MemberCount>[] => [
  { head: branch.value.text, cell: 'vBranchName', choose: chooseBranch, width: 136 },
  { head: '微信', cell: 'nQtyWechart', sort: true, width: 60 },
  { head: 'APP', cell: 'nQtyAPP', sort: true, width: 60 },
  { head: '坐席', cell: 'nQtyTel', sort: true, width: 60 },
];

screen('crm/views/report/repair_bill_list', {
  settings: crmSettings,
  initLoading() {
    loadArrivalTypes();
    loadBranches();
    counts.refresh();
  },
  view: () => (
    <Page
      title={
        <TitleChoice label={`服务类型 ${type.value.text}`} onTap={chooseType}>
          {type.value.text}
        </TitleChoice>
      }
      top={<DateRange of={range} />}
    >
      <WideTable columns={columns()} rows={sortRows(counts.rows.value, order.value)} sorted={mark.value} onSort={sort}>
        <ListEnd of={counts} empty="暂无相关内容！" />
      </WideTable>
    </Page>
  ),
});
