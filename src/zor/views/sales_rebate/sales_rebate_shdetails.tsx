/** The sales rebates of an office's dealers. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { makeRebates, RebatePage } from '../../sales_rebate/month';
import { rebateColumns } from '../../sales_rebate/offices';
import type { RebateRow } from '../../sales_rebate/services';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sales_rebate/sales_rebate_shdetails': { params: { vMonth: string; vCode: string } };
  }
}

const { vMonth, vCode } = paramsOf('zor/views/sales_rebate/sales_rebate_shdetails');
const rebates = makeRebates<RebateRow>({
  month: vMonth,
  fetch: (vYM) =>
    call('/SalesRebate/GetMfrsSalesRebateList', { vBusinessID: vCode, vSearchType: '2', vYM }, { failure: 'toast' }),
});
const columns = rebateColumns('经销商');

screen('zor/views/sales_rebate/sales_rebate_shdetails', {
  settings: zorSettings,
  initLoading: rebates.load,
  view: () => <RebatePage title="经销商返利" of={rebates} columns={columns} />,
});
