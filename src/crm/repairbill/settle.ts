import type { Answer, Reply } from '../../common/requests';
import { askService, quietly } from '../service';
import type { BillDetail, BillState } from './bill';

/** How a write has really ended. The line may have broken after the service had heard it: then `heard` finds out. */
export async function settleBy<R>(
  asked: Promise<Answer<R>>,
  heard: () => Promise<boolean>,
): Promise<Answer<R | Reply>> {
  const answer = await asked;
  if (answer.ok || answer.end !== 'lost') return answer;
  return (await heard()) ? { ok: true, reply: {} } : answer;
}

/** A change of state counts when the bill itself tells that it is there. */
export const settle = <R>(asked: Promise<Answer<R>>, vBillNo: string, state: BillState) =>
  settleBy(asked, async () => {
    const found = await askService<BillDetail>('/BillTest/RepairBillQueryDetail', { vBillNo }, quietly);
    return found.ok && found.reply.vData?.vStatus === state;
  });
