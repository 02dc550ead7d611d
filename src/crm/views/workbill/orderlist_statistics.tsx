/** How many complaints a period brought, by province, network member and kind. */
import { screen } from '../../../common/screen';
import { DateRange } from '../../../common/ui/date_range';
import { ListEnd } from '../../../common/ui/list';
import { Button, Card, Failed, Page } from '../../../common/ui/pieces';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { crmSettings } from '../../crm_app_settings';
import { askService } from '../../service';
import { ChoiceRow, choiceOf, makeComplaints } from '../../workbill/complaints';
import type { ComplaintCount } from '../../workbill/services';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_statistics': {
      events: {
        /** @outside */
        refreshDealer: { dealerID: string; dealerName: string };
      };
    };
  }
}

const { range, province, member, failed, found, start } = makeComplaints({
  choices: (user) => askService('/BillTest/GetOrderListStatisticsInit', user),
  query: (search) => askService('/BillTest/QueryOrderListStatistics', search),
  days: 7,
});

const columns: Column<ComplaintCount>[] = [
  { head: '省份', cell: 'vProName', width: 64 },
  { head: '网员单位', cell: 'vBranchName', width: 112 },
  { head: '产品投诉', cell: 'nQtyChanPin', width: 68 },
  { head: '销售投诉', cell: 'nQtyXiaoShou', width: 68 },
  { head: '服务投诉', cell: 'nQtyFuWu', width: 68 },
  { head: '备品投诉', cell: 'nQtyBeiPin', width: 68 },
  { head: '总计', cell: 'nSum', width: 60 },
];

/** What is found is shown from its first row and its first column. */
const search = () => found.refresh({ left: 0 });

screen('crm/views/workbill/orderlist_statistics', {
  settings: crmSettings,
  initLoading: start,
  on: {
    refreshDealer({ dealerID, dealerName }) {
      member.chosen.value = choiceOf(dealerID, dealerName);
    },
  },
  view: () => (
    <Page
      title="全部"
      top={
        <>
          <DateRange of={range} />
          <Card>
            <ChoiceRow of={province} locked={province.entries.value.length < 2} />
            <ChoiceRow of={member} />
          </Card>
        </>
      }
      foot={
        <Button kind="main" onTap={search}>
          查询
        </Button>
      }
    >
      {failed.value ? (
        <Failed onRetry={start} />
      ) : (
        <WideTable columns={columns} rows={found.rows.value} fixed={2}>
          <ListEnd of={found} />
        </WideTable>
      )}
    </Page>
  ),
});
