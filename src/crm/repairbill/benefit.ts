import { askUser, tellUser } from '../../common/ui/message_box';
import { askService } from '../service';

/** `maybe`: its answer was lost. `unused`: it can't be used, or is not to be. `unknown`: nobody could be asked. */
export type BenefitEnd = 'used' | 'maybe' | 'unused' | 'unknown';

/** Uses up a member's benefit code at a bill. One that may be used up already is not asked about again. */
export async function useBenefit(vBillNo: string, scanResult?: string, before?: BenefitEnd): Promise<BenefitEnd> {
  const code = { vBillNo, scanResult };
  if (before !== 'maybe') {
    const checked = await askService<{ vData: { vRightsTypeDesc: string } }>('/BillTest/CheckVIPCode', code);
    if (!checked.ok) return checked.end === 'refused' ? 'unused' : 'unknown';
    const question = `扫描成功，权益类别为：${checked.reply.vData.vRightsTypeDesc}，是否使用该会员券码？`;
    if (!(await askUser(question, ['是', '否']))) return 'unused';
  }
  const used = await askService('/BillTest/UseVIPCode', code);
  if (used.ok) {
    if (used.reply.vErrMsg) await tellUser(used.reply.vErrMsg);
    return 'used';
  }
  if (used.end !== 'refused') return used.end === 'lost' ? 'maybe' : (before ?? 'unknown');
  // After a lost answer, a refusal says that the code is used up.
  return before === 'maybe' ? 'used' : 'unused';
}
