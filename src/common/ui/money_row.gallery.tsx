import { signal } from '@preact/signals';
import { MoneyRow } from './money_row';
import { Card, Page } from './pieces';
import type { States } from './states';

const price = signal<string | number>(398000);
const deposit = signal('');

export default {
  amounts: () => (
    <Page title="订单">
      <Card>
        <MoneyRow label="车成交单价" required value={price} />
        <MoneyRow label="订金" value={deposit} placeholder="请填写您的订金" />
      </Card>
    </Page>
  ),
} satisfies States;
