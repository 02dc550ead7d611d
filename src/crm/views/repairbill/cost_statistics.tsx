/** What the extended warranty has paid for the repairs of the user's customers, and its sum. */
import './cost_statistics.css';
import { signal } from '@preact/signals';
import { dayText } from '../../../common/dates';
import { screen } from '../../../common/screen';
import { DateRange, makeDateRange } from '../../../common/ui/date_range';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { SelectRow } from '../../../common/ui/list_pop';
import { tellUser } from '../../../common/ui/message_box';
import { Card, Failed, Page, Row, SearchRow } from '../../../common/ui/pieces';
import { Amount } from '../../../common/ui/sums';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { openEMPWindow } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import type { Cost, Station } from '../../repairbill/services';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/cost_statistics': {
      events: { refreshDealer: { dealerID: string; dealerName: string } };
    };
  }
}

const all: Entry = { code: '0', text: '全部' };
/** The period may have any length, but it never ends before it begins. */
const range = makeDateRange({ start: [dayText(-7), dayText()], pick: {} });
const customer = signal(all);
const station = signal(all);
const licence = signal('');
const customers = signal<Entry[]>([]);
const stations = signal<Station[]>([]);
const total = signal('');
const failed = signal(false);

/** For "all", the service wants the number 0. */
const idOf = ({ code }: Entry) => (code === all.code ? 0 : code);
const costs = wholeList({
  fetch: () =>
    askService('/BillTest/QueryCostStatistics', {
      vEndDate: range.end.peek(),
      vBeginDate: range.begin.peek(),
      nInstID: idOf(customer.peek()),
      nDealer: idOf(station.peek()),
      vLicence: licence.peek(),
    }),
  read({ vData, vDataList }) {
    total.value = vData?.nDeferredTotal ?? '';
    return vDataList?.map((row, at) => ({ ...row, at: at + 1 }));
  },
});

async function start() {
  const answer = await askService('/BillTest/GetCostStatisticsInit');
  failed.value = !answer.ok;
  if (!answer.ok) return;
  stations.value = answer.reply.vDataList ?? [];
  customers.value = entriesOf(answer.reply.vDataList2, 'nInstID', 'vInstName');
  if (customers.value.length === 1) customer.value = customers.value[0]!;
  costs.refresh();
}

/** The wide table also goes back to its first column. */
const search = () => (failed.peek() ? start() : costs.refresh({ left: 0 }));

function pickStation() {
  const dealerinstID = idOf(customer.peek());
  if (!dealerinstID) return tellUser('请先选择客户名');
  openEMPWindow('crm/views/repairbill/phone', { dealerNameList: stations.peek(), dealerinstID });
}

const columns: Column<Cost & { at: number }>[] = [
  { head: '序号', cell: 'at', width: 48 },
  { head: '客户名称', cell: 'vInstName', width: 150 },
  { head: '车牌号', cell: 'vLicence' },
  { head: '服务站名称', cell: 'vDealerName', width: 150 },
  { head: '结算日期', cell: 'DJsdCreated' },
  { head: '延保实收费用（元）', cell: 'nDeferredCost' },
];

screen('crm/views/repairbill/cost_statistics', {
  settings: crmSettings,
  initLoading: start,
  on: {
    refreshDealer({ dealerID: code, dealerName: text }) {
      station.value = { code, text };
    },
  },
  view: () => (
    <Page
      title="费用统计"
      top={
        <>
          <DateRange of={range} />
          <Card>
            <SelectRow
              label="客户名"
              entries={[all, ...customers.value]}
              chosen={customer.value}
              locked={customers.value.length < 2}
              onPick={(picked) => {
                if (picked.code !== customer.value.code) station.value = all;
                customer.value = picked;
              }}
            />
            <Row label="服务站" onTap={pickStation}>
              {station.value.text}
            </Row>
          </Card>
          <SearchRow value={licence} placeholder="请输入车牌号" onSearch={search} button="查询" />
        </>
      }
      foot={
        total.value && (
          <p class="cost-total">
            ￥ 延保实收费用累计：
            <b>
              <Amount>{total.value}</Amount>
            </b>{' '}
            元
          </p>
        )
      }
    >
      {failed.value ? (
        <Failed onRetry={start} />
      ) : (
        <WideTable columns={columns} rows={costs.rows.value}>
          <ListEnd of={costs} empty="未搜索到相关内容，请重新输入" />
        </WideTable>
      )}
    </Page>
  ),
});
