/** The sales rebates of an office's dealers. */
import { screen } from '../../../common/screen';
import { paramsOf } from '../../../common/windows';
import { makeRebates, RebatePage } from '../../sales_rebate/month';
import { type RebateRow, rebateColumns, rebatePath } from '../../sales_rebate/offices';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sales_rebate/sales_rebate_shdetails': { params: { vMonth: string; vCode: string } };
  }
}

const { vMonth, vCode } = paramsOf('zor/views/sales_rebate/sales_rebate_shdetails');
const rebates = makeRebates<RebateRow>({
  month: vMonth,
  path: rebatePath,
  terms: { vBusinessID: vCode, vSearchType: '2' },
});
const columns = rebateColumns('经销商');

screen('zor/views/sales_rebate/sales_rebate_shdetails', {
  settings: zorSettings,
  initLoading: rebates.load,
  view: () => <RebatePage title="经销商返利" of={rebates} columns={columns} />,
});
