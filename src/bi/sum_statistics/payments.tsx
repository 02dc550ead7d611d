import './payments.css';
import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { phone } from '../../common/phone';
import { suiCalendar } from '../../common/ui/calendar';
import { Board } from '../board';
import { thisMonth, ymOf } from '../months';
import { Answered, question } from '../question';

/** Whose payments are looked at: the dealer, his company, and the group that its chairman leads. */
export interface PaymentParams {
  vDealerID: string;
  companyid: string;
  VBLOCID?: string;
}

export const task = { field: 'N1', name: '本月任务' } as const;
export const figureGroups = [
  {
    name: '开票情况',
    figures: [
      { field: 'N2', name: '已开票' },
      { field: 'N3', name: '开票缺口' },
      { field: 'N4', name: '进度', flag: 'NFLAG1' },
    ],
  },
  {
    name: '资金情况',
    figures: [
      { field: 'N5', name: '账上资金/万' },
      { field: 'N6', name: '资金缺口/万' },
      { field: 'N7', name: '进度', flag: 'NFLAG2' },
    ],
  },
  {
    name: '资源情况',
    figures: [
      { field: 'N8', name: '月初监控' },
      { field: 'N9', name: '目前排产' },
      { field: 'N10', name: '目前总资源' },
      { field: 'N11', name: '资源缺口' },
    ],
  },
] as const;
export const payments = question('/SalQuery/GetFinStatsDataForBloc');
const month = signal(thisMonth());
export function askPayments() {
  const { vDealerID: dealerID, VBLOCID: blocID = '', companyid } = phone.windows.params as Partial<PaymentParams>;
  return payments.ask({ vYm: ymOf(month.peek()), dealerID, blocID, companyid });
}

interface BoardProps {
  title: string;
  /** Asks for the payments of the chosen month. */
  query: () => unknown;
  children: (data: NonNullable<typeof payments.data.value>) => ComponentChildren;
}
export function PaymentBoard({ title, query, children }: BoardProps) {
  // No tabs lie around this page, so its calendar needs no window of its own.
  const choose = async () => {
    const chosen = await suiCalendar({ kind: 'month', title: '请选择月份', value: month.peek(), max: thisMonth() });
    if (!chosen) return;
    month.value = chosen;
    query();
  };
  return (
    <Board title={title} choices={[{ name: '当前年月', value: month.value, onTap: choose }]}>
      <Answered of={payments} onRetry={query}>
        {children}
      </Answered>
    </Board>
  );
}
