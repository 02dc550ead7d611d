import { phone } from '../../common/phone';
import type { CallOptions } from '../../common/requests';
import { submit } from '../../common/ui/submit';
import { askSupport, supportUser } from '../service';

/** Asks in the phone's own way; only "是" goes on. */
export const askPhone = async (question: string, title = '') =>
  (await phone.dialogs.confirm(question, title, ['否', '是'])) === 1;

interface Application {
  vBillNo: string;
  id: string;
  dtstamp: string;
}
/** The station's head lets a request leave the station. */
export async function approve(request: Application, model: string | undefined, after: () => void, title?: string) {
  if (!(await askPhone('是否确认向站外发起本次技术支持的申请？', title))) return;
  const data = { nOperatorID: supportUser().id, model, ...request };
  await submit({
    post: (quiet: CallOptions) => askSupport('/sup/app/confirmExamineAndApprove', data, quiet),
    done: '确认审批成功',
    after,
  });
}
