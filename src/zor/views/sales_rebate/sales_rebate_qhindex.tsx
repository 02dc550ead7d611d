/** A dealer's own rebates: his account for a month, and what was paid. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import type { ReplyTo } from '../../../common/services';
import { Card } from '../../../common/ui/pieces';
import { Amount, Sums } from '../../../common/ui/sums';
import type { Column } from '../../../common/ui/wide_table';
import { makeRebates, RebatePage } from '../../sales_rebate/month';
import type { PaymentRow, ToldAccount } from '../../sales_rebate/services';
import { zorDealerId } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sales_rebate/sales_rebate_qhindex': object;
  }
}

const account = signal<ToldAccount>({});
const payments = makeRebates<PaymentRow, ReplyTo<'/SalesRebate/GetDelaerSalesRebateInfo'>>({
  fetch: (vYM) =>
    call('/SalesRebate/GetDelaerSalesRebateInfo', { vZorDealerID: zorDealerId(), vYM }, { failure: 'toast' }),
  read({ datalist, datalist1 }) {
    account.value = datalist?.[0] ?? {};
    return datalist1;
  },
});
const columns: Column<PaymentRow>[] = [
  { head: '日期', cell: 'DPAY', width: 94 },
  { head: '类型', cell: 'VTYPE', width: 56 },
  { head: '收入', cell: ({ NIN }) => <Amount>{NIN}</Amount>, width: 70 },
  { head: '支出', cell: ({ NOUT }) => <Amount>{NOUT}</Amount>, width: 70 },
  { head: '余额', cell: ({ NBALANCE }) => <Amount>{NBALANCE}</Amount>, width: 70 },
];

screen('zor/views/sales_rebate/sales_rebate_qhindex', {
  settings: zorSettings,
  initLoading: payments.load,
  view() {
    const { N1, N2, N3, N4, N7 } = account.value;
    return (
      <RebatePage title="销售返利" of={payments} columns={columns}>
        <Card title="返利账户" note="元">
          <Sums
            of={{
              期初余额: N1,
              应收金额: N2,
              使用金额: N3,
              财务余额: N4,
              返利金额: N7,
            }}
          />
        </Card>
      </RebatePage>
    );
  },
});
