import type { Answer, Reply } from '../../common/requests';
import { askService, quietly } from '../service';
import type { BillDetail, BillState } from './bill';

/**
 * How a change of state has really ended. The line may have broken after the service had heard it: then the bill itself
 * tells whether it is there.
 */
export async function settle<R>(
  asked: Promise<Answer<R>>,
  vBillNo: string,
  state: BillState,
): Promise<Answer<R | Reply>> {
  const answer = await asked;
  if (answer.ok || answer.end !== 'lost') return answer;
  const found = await askService<BillDetail>('/BillTest/RepairBillQueryDetail', { vBillNo }, quietly);
  return found.ok && found.reply.vData?.vStatus === state ? { ok: true, reply: {} } : answer;
}
