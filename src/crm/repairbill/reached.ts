import { findIn, newState } from '../../common/ui/submit';
import { askService } from '../service';
import type { BillState } from './bill';

/** A bill's step: the bill itself shows whether it has been taken. `typed` goes with it. */
export const reached = (vBillNo: string, from: BillState | undefined, to: readonly BillState[], typed?: object) =>
  newState(
    (quiet) => findIn(askService('/BillTest/RepairBillQueryDetail', { vBillNo }, quiet), ({ vData }) => vData?.vStatus),
    from,
    to,
    typed,
  );
