import type { CallOptions } from '../../common/requests';
import { findIn, newStamp, newState } from '../../common/ui/submit';
import { askService } from '../service';
import type { BillRecord, BillState } from './bill';

/** When the answer to a step is lost, the bill itself shows what became of the step. */
const readBill = (vBillNo: string, quiet: CallOptions) =>
  askService('/BillTest/RepairBillQueryDetail', { vBillNo }, quiet);

export const stateOf = (vBillNo: string, quiet: CallOptions) =>
  findIn(readBill(vBillNo, quiet), ({ vData }) => vData?.vStatus);

/**
 * Proves a step: the bill is in a state that the step leads to. `typed` is what was sent with the step but can't be
 * read from the bill's state.
 */
export const reached = (vBillNo: string, from: BillState | undefined, to: readonly BillState[], typed?: object) =>
  newState((quiet) => stateOf(vBillNo, quiet), from, to, typed);

/**
 * Proves a step with a form: the bill has left its state, and holds what was filled in. `sent` has both, under the
 * names of the bill's own fields. `typed` is what the bill has no field for: after a lost answer it only shows whether
 * the user has changed his text since.
 */
export function filledIn(vBillNo: string, sent: BillRecord, typed?: object) {
  const read = (quiet: CallOptions) => findIn(readBill(vBillNo, quiet), ({ vData }) => vData);
  return newStamp(read, 'vStatus', { ...sent, ...typed });
}
