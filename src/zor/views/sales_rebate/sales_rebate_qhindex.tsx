/** A dealer's own rebates: his account for a month, and what was paid. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { Card } from '../../../common/ui/pieces';
import { Amount, Sums } from '../../../common/ui/sums';
import type { Column } from '../../../common/ui/wide_table';
import { makeRebates, RebatePage } from '../../sales_rebate/month';
import { roleOf } from '../../user';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sales_rebate/sales_rebate_qhindex': object;
  }
}
interface Payment {
  DPAY: string;
  VTYPE: string;
  /** Granted, or used. */
  NIN: number | '';
  NOUT: number | '';
  NBALANCE: number;
}

const readAmounts = ({ N1, N2, N3, N4, N7 }: Partial<Record<'N1' | 'N2' | 'N3' | 'N4' | 'N7', number>> = {}) => ({
  period_begin: N1,
  receivable_amount: N2,
  use_amount: N3,
  financial_balance: N4,
  rebate_amount: N7,
});
const amountInfo = signal(readAmounts());
const payments = makeRebates<Payment>({
  path: '/SalesRebate/GetDelaerSalesRebateInfo',
  terms: { vZorDealerID: roleOf('dea')?.organisation.BUSSINESSID ?? '' },
  read({ datalist, datalist1 }) {
    amountInfo.value = readAmounts(datalist?.[0]);
    return datalist1;
  },
});
const columns: Column<Payment>[] = [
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
    const { period_begin, receivable_amount, use_amount, financial_balance, rebate_amount } = amountInfo.value;
    return (
      <RebatePage title="销售返利" of={payments} columns={columns}>
        <Card title="返利账户" note="元">
          <Sums
            of={{
              期初余额: period_begin,
              应收金额: receivable_amount,
              使用金额: use_amount,
              财务余额: financial_balance,
              返利金额: rebate_amount,
            }}
          />
        </Card>
      </RebatePage>
    );
  },
});
