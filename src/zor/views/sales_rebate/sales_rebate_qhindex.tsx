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
  VBILLNO: string;
  VTYPE: string;
  NAMOUNT: number;
  NBALANCE: number;
}

const amountInfo = signal<Partial<Record<'N1' | 'N2' | 'N3' | 'N4' | 'N7', number>>>({});
const payments = makeRebates<Payment>({
  path: '/SalesRebate/GetDelaerSalesRebateInfo',
  terms: { vZorDealerID: roleOf('dea')?.organisation.BUSSINESSID ?? '' },
  read({ datalist, datalist1 }) {
    amountInfo.value = datalist?.[0] ?? {};
    return datalist1;
  },
});
const columns: Column<Payment>[] = [
  { head: '日期', cell: 'DPAY', width: 94 },
  { head: '单据号', cell: 'VBILLNO', width: 82 },
  { head: '类型', cell: 'VTYPE', width: 58 },
  { head: '金额', cell: ({ NAMOUNT }) => <Amount>{NAMOUNT}</Amount>, width: 74 },
  { head: '余额', cell: ({ NBALANCE }) => <Amount>{NBALANCE}</Amount>, width: 74 },
];

screen('zor/views/sales_rebate/sales_rebate_qhindex', {
  settings: zorSettings,
  initLoading: payments.load,
  view() {
    const { N1, N2, N3, N4, N7 } = amountInfo.value;
    return (
      <RebatePage title="销售返利" of={payments} columns={columns}>
        <Card title="返利账户" note="元">
          <Sums of={{ 期初余额: N1, 应收金额: N2, 使用金额: N3, 财务余额: N4, 返利金额: N7 }} />
        </Card>
      </RebatePage>
    );
  },
});
