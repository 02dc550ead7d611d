import { signal } from '@preact/signals';
import { phone } from '../../common/phone';
import type { CallOptions } from '../../common/requests';
import { formDraft } from '../../common/ui/draft';
import { makeFields } from '../../common/ui/fields';
import { fire, type ParamsOf } from '../../common/windows';
import { askService, quietly } from '../service';
import type { Acceptance } from './acceptance';
import type { BillRecord, BillState } from './bill';
import { type billPage, endMasks, shell, startMasks } from './shell';

const blank: Acceptance = {
  serviceType: '',
  custName: '',
  custTel: '',
  otherFault: '',
  part: '',
  symptom: '',
  goods: '',
  description: '',
};

/** A bill as its page holds it: the service's record, and over it what is typed for the acceptance. */
export function heldBill({ vBillNo = '', vMenuType, vBillInfo = {} }: Partial<ParamsOf<typeof billPage>>) {
  const bill = signal<BillRecord>({});
  const form = makeFields(blank);
  const draft = formDraft(form.fields);

  function take(record: BillRecord): void {
    bill.value = record;
    const { vStatus, vServiceType = '', vCustName = '', vCustTel = '', vOhterFault = '' } = record;
    const told = { custName: vCustName, custTel: vCustTel, otherFault: vOhterFault };
    if (vMenuType && vStatus === '01') {
      form.set({ ...blank, ...told, serviceType: vServiceType });
      draft.start(vBillNo, vStatus);
    } else {
      form.set({ ...told, serviceType: vServiceType || form.now().serviceType });
      draft.drop();
    }
  }
  take(vBillInfo);

  /** The newest reading counts. One that another reading or a step has overtaken leads nowhere. */
  let reading = 0;
  async function readBill(options?: CallOptions): Promise<BillRecord | undefined> {
    const own = ++reading;
    const answer = await askService('/BillTest/RepairBillQueryDetail', { vBillNo }, options);
    const record = answer.ok ? answer.reply.vData : undefined;
    if (!record?.vStatus || own !== reading) return;
    const { vStatus, vServiceType = '' } = record;
    const hasMoved = vStatus !== bill.peek().vStatus;
    await draft.renew(() => take(record));
    // Somebody else has taken it further: the button has to say so too.
    if (hasMoved) fire(shell, 'reSetBtnSubmitText', { vStatus, vServiceType });
    return record;
  }

  return {
    vBillNo,
    bill,
    form,
    draft,
    readBill,
    /** Reads the bill again. False when it has moved on: what was tapped is no longer the next step. */
    async isCurrent(): Promise<boolean> {
      const { vStatus } = bill.peek();
      startMasks();
      await readBill(quietly);
      endMasks();
      if (bill.peek().vStatus === vStatus) return true;
      phone.dialogs.toast('工单状态已更新，请核对后继续操作！');
      return false;
    },
    /** A step from here has brought it into its next state. */
    move(vStatus: BillState): void {
      reading++;
      bill.value = { ...bill.peek(), vStatus, vServiceType: form.now().serviceType };
      draft.drop();
    },
  };
}
