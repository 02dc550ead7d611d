import type { CallOptions } from '../../common/requests';
import { findIn, newStamp, newState } from '../../common/ui/submit';
import { askService } from '../service';
import type { BillRecord, BillState } from './bill';

/** What became of a step whose answer was lost: the bill itself shows it. */
const ask = (vBillNo: string, quiet: CallOptions) => askService('/BillTest/RepairBillQueryDetail', { vBillNo }, quiet);

export const stateOf = (vBillNo: string, quiet: CallOptions) =>
  findIn(ask(vBillNo, quiet), ({ vData }) => vData?.vStatus);

/** It is where the step leads. `typed` goes with the step, though the bill doesn't tell it. */
export const reached = (vBillNo: string, from: BillState | undefined, to: readonly BillState[], typed?: object) =>
  newState((quiet) => stateOf(vBillNo, quiet), from, to, typed);

/** It has left its state, with what was filled in. `sent` says both in the words of the bill. */
export function filledIn(vBillNo: string, sent: BillRecord) {
  const read = (quiet: CallOptions) => findIn(ask(vBillNo, quiet), ({ vData }) => vData);
  return newStamp(read, 'vStatus', sent);
}
