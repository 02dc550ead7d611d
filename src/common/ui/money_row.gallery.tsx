import { signal } from '@preact/signals';
import { MoneyRow } from './money_row';
import { Card, LongRow, Page } from './pieces';
import type { States } from './states';

const price = signal<string | number>(398000);
const deposit = signal('');
const long = '加装液压举升、智能盖顶和加长货箱，其余按标准配置。客户自带导流罩，提车前装好。'.repeat(3);

export default {
  amounts: () => (
    <Page title="订单">
      <Card>
        <MoneyRow label="车成交单价" required value={price} />
        <MoneyRow label="订金" value={deposit} placeholder="请填写您的订金" />
        <LongRow label="改装说明">{long}</LongRow>
      </Card>
    </Page>
  ),
} satisfies States;
