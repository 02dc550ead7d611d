import { Button, Card } from './pieces';
import type { States } from './states';
import { Sums } from './sums';

export default {
  sums: () => (
    <Card title="其他费用">
      <Sums large of={{ '月供(元)': '8072.08', '贷款金额(万)': 24.5 }} />
      <Sums of={{ '保证金金额(元)': '1290594.88', '保险金金额(元)': '', '贴息金额(元)': '-13591.19' }} />
      <Sums of={{ '总利息(元)': '0.00', '还款总额(元)': '0.00' }}>
        <Button small onTap={() => {}}>
          还款明细
        </Button>
      </Sums>
    </Card>
  ),
} satisfies States;
