import { signal } from '@preact/signals';
import type { DraftField } from '../../common/ui/draft';
import { makeFields } from '../../common/ui/fields';
import { Card, Row } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import { amountOf, type CostItem, overallcost } from './expenses';
import { Figure } from './paper_section';

const makeCost = ({ VITEM = '', VITEMNAME = '', NPRICE = '', NQTY = '' }: Partial<CostItem>) => ({
  VITEM,
  VITEMNAME,
  ...makeFields({ NPRICE: String(NPRICE), NQTY: String(NQTY) }),
});

interface Rules {
  VBILLNO: string;
  isOpen: () => boolean;
  /** The same for a tap: says itself why not. */
  canClick: () => boolean;
}
/** What an activity's money went into: items chosen from a list, each with its price and how many. */
export function makeCosts({ VBILLNO, isOpen, canClick }: Rules) {
  const costs = signal<ReturnType<typeof makeCost>[]>([]);
  const priceList = (): CostItem[] =>
    costs.value.map(({ VITEM, VITEMNAME, form: { value: form } }) => ({
      VITEM,
      VITEMNAME,
      ...form,
      NAMT: amountOf(form),
      checked: true,
    }));
  const setPriceList = (list: readonly Partial<CostItem>[]) => {
    costs.value = list.map(makeCost);
  };
  const draft: DraftField = {
    get value() {
      return priceList();
    },
    set value(list) {
      setPriceList(list);
    },
  };
  const gomultpleChoice = () =>
    canClick() && openEMPWindow('zor/views/market_activity/market_multiple_choice', { dataList: priceList(), VBILLNO });

  const View = () => {
    const gate = { canClick, readOnly: !isOpen() };
    return (
      <Card title="实际发生金额" note={`合计 ${overallcost(costs.value.map(({ form }) => form.value))}`}>
        <Row label="费用项目" onTap={gomultpleChoice}>
          {costs.value.length ? `${costs.value.length} 项` : ''}
        </Row>
        {costs.value.map((cost) => (
          <div key={cost.VITEM} class="cost" role="group" aria-label={cost.VITEMNAME}>
            <strong>{cost.VITEMNAME}</strong>
            <b>{amountOf(cost.form.value)}</b>
            <Figure label="单价" value={cost.fields.NPRICE} {...gate} />
            <Figure label="数量" value={cost.fields.NQTY} {...gate} />
          </div>
        ))}
      </Card>
    );
  };
  return { priceList, setPriceList, draft, View };
}
