import { type Signal, signal } from '@preact/signals';
import type { Check } from '../../common/checks';
import type { ShowFailure } from '../../common/requests';
import { askUser, tellUser } from '../../common/ui/message_box';
import { formatJson, getInvoices, type Invoice, type PickedItem, type Used } from './invoices';
import { type Amount, add, minus, subtract } from './num_convert';

/** What a visit has cost: so many of an invoice's item. */
export interface CostRow {
  ID: string;
  NROW: number;
  VITEM: string;
  NPRICE: number | '';
  NQTY: number | '';
  NAMT: number | '';
  VINVOICENO: string;
  SONID: string;
}
export interface Cost {
  row: CostRow;
  /** What stands in its field, and stood there before the user came. */
  typed: Signal<string>;
  before: string;
}
const costOf = (row: CostRow): Cost => ({ row, typed: signal(String(row.NQTY ?? '')), before: '' });
const empty = { ID: '', NROW: 0, VITEM: '', NPRICE: '', NQTY: '', NAMT: '', VINVOICENO: '', SONID: '' } as const;

/** The costs of a visit. Its total and the invoices' used quantities follow every change, before the service counts anew. */
export function makeCosts(NBUDGET: Signal<Amount>) {
  const list = signal<readonly Cost[]>([]);
  /** Without the invoices nobody knows what may still be used. */
  const failed = signal(false);
  let srcVisitDataList: readonly CostRow[] = [];
  let used: Used = {};
  let oldInvinceList: readonly Invoice[] = [];
  let picking: Cost | undefined;

  const change = (cost: Cost, fields: Partial<CostRow>) => {
    cost.row = { ...cost.row, ...fields };
    list.value = [...list.peek()];
  };
  const use = (SONID: string, quantity: Amount) => {
    used = { ...used, [SONID]: add(used[SONID], quantity) };
  };
  const spend = (amount: number) => {
    NBUDGET.value = add(NBUDGET.peek(), amount);
  };

  async function getInvinceData(vactivitylevel: string, failure?: ShowFailure): Promise<void> {
    const answer = await getInvoices('', vactivitylevel, failure);
    failed.value = !answer.ok;
    if (!answer.ok) return;
    const rows = answer.reply.datalist ?? [];
    oldInvinceList = formatJson(rows);
    used = {};
    for (const { SONID, USEDNQTY } of rows) use(SONID, USEDNQTY);
  }

  /** Takes a row's new quantity, unless it is more than the invoice has left; what was allowed before is so again. */
  function take(cost: Cost, text: string, again = false): boolean {
    const { SONID, NPRICE, NQTY: old } = cost.row;
    const NQTY = text && Number(text);
    if (!SONID) {
      change(cost, { NQTY });
      return true;
    }
    const item = oldInvinceList.flatMap(({ INVITEM }) => INVITEM).find((one) => one.SONID === SONID);
    const more = minus(NQTY, old);
    if (!again && more > 0 && add(used[SONID], more) > Number(item?.NQTY ?? 0)) return false;
    use(SONID, more);
    spend(subtract(NPRICE, more));
    change(cost, { NQTY, NAMT: subtract(NPRICE, NQTY) });
    return true;
  }

  return {
    list,
    failed,
    getInvinceData,
    show(rows: readonly CostRow[]) {
      srcVisitDataList = rows;
      list.value = rows.map(costOf);
    },
    addInvoice() {
      list.value = [...list.peek(), costOf(empty)];
    },
    async sumMoney(cost: Cost, text: string): Promise<void> {
      if (take(cost, text)) return;
      await tellUser('当前发票明细可用数量不足');
      cost.typed.value = cost.before;
      take(cost, cost.before, true);
    },
    async delInvoice(cost: Cost, unlock: () => Promise<boolean>): Promise<void> {
      if (!(await askUser('确认要删除此条明细么？')) || !(await unlock())) return;
      const { SONID, VINVOICENO, NPRICE, NQTY } = cost.row;
      if (VINVOICENO && NQTY) use(SONID, -NQTY);
      spend(-subtract(NPRICE, NQTY));
      list.value = list.peek().filter((other) => other !== cost);
    },
    /** What the picker has to know to find an item for this row. */
    selInvoiceNo(cost: Cost) {
      picking = cost;
      return { vSonID: cost.row.SONID, vNqty: Number(cost.row.NQTY), publicDataList: used };
    },
    setInvoice({ vInvoice, vSonID, vItemName, vPrice, vAmt, vNqty, ...known }: PickedItem): void {
      if (!picking) return;
      used = known.publicDataList;
      const fresh = known.oldInvinceList;
      // A search lists a few invoices; the others still count.
      oldInvinceList = [...oldInvinceList.filter(({ ID }) => !fresh.some((one) => one.ID === ID)), ...fresh];
      const { SONID, NPRICE, NQTY } = picking.row;
      if (SONID !== vSonID) spend(minus(subtract(vPrice, vNqty), SONID ? subtract(NPRICE, NQTY) : 0));
      use(vSonID, vNqty);
      change(picking, { SONID: vSonID, VINVOICENO: vInvoice, VITEM: vItemName, NPRICE: vPrice, NAMT: vAmt });
    },
    checks: (): Check[] =>
      list.peek().flatMap(({ row: { VITEM, NQTY, NPRICE, VINVOICENO } }, at): Check[] => [
        [!VITEM, `明细项${at + 1}的项目名不能为空!`],
        [!(Number(NQTY) > 0), `明细项${at + 1}的数量不正确!`],
        [NPRICE === '' || NPRICE == null || Number(NPRICE) < 0, `明细项${at + 1}的单价不正确!`],
        [!VINVOICENO, `明细项${at + 1}的发票未选择!`],
      ]),
    /** The rows as they are now and as they came, so that the service sees what has changed. */
    toSend: () => ({
      visitDataList: list.peek().map(({ row }, at) => ({ ...row, NROW: at + 1 })),
      srcVisitDataList,
    }),
  };
}
export type Costs = ReturnType<typeof makeCosts>;
