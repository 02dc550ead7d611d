import './cost_card.css';
import { Plus, Trash2 } from 'lucide-preact';
import { closeKeyboard } from '../../common/input';
import { amountText } from '../../common/money';
import { clean } from '../../common/ui/clean';
import { Button, Card, Failed, FieldRow, Icon, IconButton, Row } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import type { Cost, CostRow, Costs } from './costs';
import type { Amount } from './num_convert';

const unitText = ({ NPRICE, NQTY }: CostRow) => (NPRICE === '' ? '' : `${amountText(NPRICE) || '¥0'} × ${NQTY || 0}`);

/** What a published visit has cost. */
export const CostList = ({ rows, total }: { rows: readonly CostRow[]; total: Amount }) => (
  <Card title="花销明细" note={`合计 ${amountText(total) || '¥0'}`}>
    {rows.map((row) => (
      <Row key={row.ID} label={row.VITEM}>
        {amountText(row.NAMT) || '¥0'}
        <small class="cost-note">
          {unitText(row)}，发票 {row.VINVOICENO}
        </small>
      </Row>
    ))}
    {!rows.length && <Row label="没有花销" />}
  </Card>
);

interface CostCardProps {
  of: Costs;
  total: Amount;
  vactivitylevel: string;
  /** The customer has confirmed what stands here. */
  locked: boolean;
  /** Takes the confirmation back, when the user agrees. */
  unlock: () => Promise<boolean>;
}
/** The costs to work on, each charged to an item of an invoice. */
export function CostCard({ of: costs, total, vactivitylevel, locked, unlock }: CostCardProps) {
  const pick = async (cost: Cost) => {
    if (!(await unlock())) return;
    const given = { ...costs.selInvoiceNo(cost), vactivitylevel };
    openEMPWindow('zor/views/customer_visit/select_visit_bill', given, { slide: 0 });
  };
  const addRow = async () => {
    if (!(await unlock())) return;
    costs.addInvoice();
    const toNew = () => document.querySelector('.cost:last-of-type')?.scrollIntoView({ block: 'center' });
    setTimeout(toNew, 50);
  };
  /** A quantity that is locked can't be typed in; who tries is asked. */
  const enter = (cost: Cost) => {
    cost.before = cost.typed.peek();
    if (!locked) return;
    closeKeyboard();
    unlock();
  };
  if (costs.failed.value)
    return (
      <Card title="花销明细">
        <Failed onRetry={() => costs.getInvinceData(vactivitylevel)}>发票加载失败，暂时不能修改花销明细</Failed>
      </Card>
    );
  return (
    <Card title="花销明细" note={`合计 ${amountText(total) || '¥0'}`}>
      {costs.list.value.map((cost, at) => (
        <section key={cost} class="cost" aria-label={`明细项${at + 1}`}>
          <div class="cost-head">
            明细项{at + 1}
            <IconButton icon={Trash2} label={`删除明细项${at + 1}`} onTap={() => costs.delInvoice(cost, unlock)} />
          </div>
          <Row label="发票项目" required hint="请选择发票" onTap={() => pick(cost)}>
            {cost.row.VITEM && (
              <>
                {cost.row.VITEM}
                <small class="cost-note">发票 {cost.row.VINVOICENO}</small>
              </>
            )}
          </Row>
          <FieldRow
            label="数量"
            required
            value={cost.typed}
            clean={clean.decimal(2)}
            inputMode="decimal"
            readOnly={locked}
            onFocus={() => enter(cost)}
            onTyped={(text) => costs.sumMoney(cost, text)}
          />
          {cost.row.SONID && (
            <Row label="金额">
              {amountText(cost.row.NAMT) || '¥0'}
              <small class="cost-note">{unitText(cost.row)}</small>
            </Row>
          )}
        </section>
      ))}
      <div class="cost-add">
        <Button kind="plain" onTap={addRow}>
          <Icon icon={Plus} small /> 增加明细
        </Button>
      </div>
    </Card>
  );
}
