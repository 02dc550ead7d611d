import type { CallOptions } from '../../common/requests';
import { findIn } from '../../common/ui/submit_old';
import { askService } from '../service';
import type { BillRecord, BillState } from './bill';

/** How the end of a step is found out when its answer was lost: the bill shows it. */
export const shownBy = (vBillNo: string, isDone: (bill: BillRecord) => boolean) => (quiet: CallOptions) =>
  findIn(askService('/BillTest/RepairBillQueryDetail', { vBillNo }, quiet), ({ vData }) => !!vData && isDone(vData));

export const hasReached = (vBillNo: string, state: BillState) => shownBy(vBillNo, ({ vStatus }) => vStatus === state);
