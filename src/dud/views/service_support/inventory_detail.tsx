/** Where a requested spare part is in stock. */
import { screen } from '../../../common/screen';
import { List, pagedList } from '../../../common/ui/list';
import { Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, operator } from '../../service';
import { StockEntry } from '../../service_support/stock';

declare module '../../../common/windows' {
  interface Screens {
    /** The numbers of the request and of the part. */
    'dud/views/service_support/inventory_detail': { params: { vBillNo: string; vSpaID: string } };
  }
}

const { vBillNo = '', vSpaID = '' } = paramsOf('dud/views/service_support/inventory_detail');
const size = 10;
const stocks = pagedList({
  size,
  delay: 300,
  fetch: (vCurrentPageNum) =>
    askSupport('/sup/app/getInventoryDetailList', {
      ...operator(),
      vBillNo,
      vSpaID,
      vCurrentPageNum,
      vPageSize: size,
    }),
  read: ({ data }) => data?.datalist,
  // `nTotalCount` is the number of pages. When it is missing, this page is the last.
  ended: ({ data }, page) => !(Number(data?.nTotalCount) > page),
});

screen('dud/views/service_support/inventory_detail', {
  settings: dudSettings,
  // The first page comes as the others do: after the list's delay.
  initLoading: () => stocks.pull(),
  view: () => (
    <Page title="库存明细">
      <List of={stocks} empty="没有找到库存" row={(stock, at) => <StockEntry key={at} of={stock} />} />
    </Page>
  ),
});
