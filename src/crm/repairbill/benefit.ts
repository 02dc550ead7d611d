import type { CallOptions } from '../../common/requests';
import { askUser, tellUser } from '../../common/ui/message_box';
import { isAccepted, settle } from '../../common/ui/submit_old';
import { askService } from '../service';

/** `maybe`: its answer was lost. `unused`: it can't be used, or is not to be. `unknown`: nobody could be asked. */
export type BenefitEnd = 'used' | 'maybe' | 'unused' | 'unknown';

/** Uses up a member's benefit code at a bill. One that may be used up already is not asked about again. */
export async function useBenefit(vBillNo: string, scanResult?: string, before?: BenefitEnd): Promise<BenefitEnd> {
  const code = { vBillNo, scanResult };
  if (before !== 'maybe') {
    const checked = await askService('/BillTest/CheckVIPCode', code);
    if (!checked.ok) return checked.end === 'refused' ? 'unused' : 'unknown';
    const question = `扫描成功，权益类别为：${checked.reply.vData?.vRightsTypeDesc ?? ''}，是否使用该会员券码？`;
    if (!(await askUser(question, ['是', '否']))) return 'unused';
  }
  /** A code that was free a moment ago and is refused now has been used up here. */
  async function isUsed(quiet: CallOptions) {
    const isFree = await isAccepted(askService('/BillTest/CheckVIPCode', code, quiet));
    return isFree === undefined ? undefined : !isFree;
  }
  const used = await settle(
    { post: (quiet) => askService('/BillTest/UseVIPCode', code, quiet), look: isUsed },
    before === 'maybe',
  );
  const text = used.ok ? used.reply.vErrMsg : used.text;
  if (text) await tellUser(text);
  if (used.ok) return 'used';
  if (used.end === 'refused') return 'unused';
  return used.end === 'lost' ? 'maybe' : 'unknown';
}
