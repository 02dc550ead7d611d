/** The sales rebates of a month, office by office. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { openEMPWindow } from '../../../common/windows';
import { makeRebates, RebatePage } from '../../sales_rebate/month';
import { rebateColumns } from '../../sales_rebate/offices';
import type { RebateRow } from '../../sales_rebate/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sales_rebate/sales_rebate_shindex': object;
  }
}

const rebates = makeRebates<RebateRow>({
  fetch: (vYM) => call('/SalesRebate/GetMfrsSalesRebateList', { vSearchType: '1', vYM }, { failure: 'toast' }),
});
const columns = rebateColumns('商代处');
const goDetail = ({ NORGID = '' }: RebateRow) =>
  openEMPWindow('zor/views/sales_rebate/sales_rebate_shdetails', { vMonth: rebates.month.peek(), vCode: NORGID });

screen('zor/views/sales_rebate/sales_rebate_shindex', {
  settings: zorSettings,
  initLoading: rebates.load,
  view: () => (
    <RebatePage
      title="销售返利"
      of={rebates}
      columns={columns}
      tappable={({ NCLICKFLAG }) => NCLICKFLAG === '1'}
      onRow={goDetail}
    />
  ),
});
