import { signal } from '@preact/signals';
import { firstFailed } from '../../common/checks';
import { phone } from '../../common/phone';
import { makeFields } from '../../common/ui/fields';
import { askUser, tellUser } from '../../common/ui/message_box';
import { showMissing } from '../../common/ui/missing_row';
import { closeWindow, type EventsOf, fire, openEMPWindow, type ParamsOf } from '../../common/windows';
import { askService, quietly } from '../service';
import { type Acceptance, acceptanceChecks } from './acceptance';
import type { BillDetail, BillRecord, BillState, ExceptionInfo, ExceptionType } from './bill';
import { checkExceptionDud, endMasks, startMasks } from './exception_check';
import { settle } from './settle';
import { getStatusNew } from './states';

const page = 'crm/views/repairbill/workdetailshome';
const shell = 'crm/views/repairbill/repairmanagetab';
const taskList = 'crm/views/repairbill/repairfeedback';
const tell = (text: string) => phone.dialogs.alert(text, 'zu青衡');

/** Steps with rules of their own. Each ends in `saveRepairStatus` or `checkException`, or leaves the bill as it is. */
export interface OwnSteps {
  /** The papers that a repair needs before it starts, and before it is complete. */
  start: () => unknown;
  complete: () => unknown;
  /** A rescue's departure or arrival. */
  rescue: () => unknown;
  /** How an arrival goes on once the support server has been asked. */
  jumpRescueStartAndEnd: () => unknown;
}

export type BillWork = ReturnType<typeof billWork>;

/** A bill on its way: what its page knows of it, and the one button that takes it from state to state. */
export function billWork({ vMenuType: menu, vFaultList, ...given }: Partial<ParamsOf<typeof page>>) {
  const bill = signal(given.vBillInfo as BillRecord);
  const form = makeFields<Acceptance>({
    serviceType: given.vServiceType ?? '',
    custName: '',
    custTel: '',
    otherFault: '',
    part: '',
    symptom: '',
    goods: '',
    description: '',
  });
  /** The same record for all steps of this page: what one check leaves, the next one keeps. */
  let exceptionInfo: ExceptionInfo = { vUnsType: '', vSuccess: '', vNeedReason: '', vReason: '', vRemark: '' };
  let upgradeDue = String(given.vServiceUpgrade) === '1';
  let scanDue = false;
  /** The dealer system has the bill, and can write its authorisation letter. */
  const pushed = signal(false);

  /** The service's record takes the place of what was typed over it. */
  function take(record: BillRecord): void {
    bill.value = record;
    const { vCustName, vCustTel, vOhterFault } = record;
    form.set({ custName: vCustName ?? '', custTel: vCustTel ?? '', otherFault: vOhterFault ?? '' });
  }
  take(bill.peek());

  const vBillNo = bill.peek().vBillNo;
  const nextState = () => getStatusNew({ state: bill.peek().vStatus, type: form.now().serviceType, menu });

  let steps: OwnSteps;
  async function submitData({ isScanFlag, vServiceUpgrade }: EventsOf<typeof page>['submitData']): Promise<unknown> {
    if (typeof isScanFlag === 'number') scanDue = isScanFlag === 1;
    if (typeof vServiceUpgrade === 'number') upgradeDue = vServiceUpgrade === 1;
    const { vStatus } = bill.peek();
    if (vStatus === '04' || nextState() === '22') return checkException('SVC02');
    if (vStatus === '22' && menu === '01') return refuse();
    if (nextState() === '23' || nextState() === '24') return steps.rescue();
    const failed = firstFailed(acceptanceChecks(bill.peek(), form.now(), vFaultList));
    if (failed) {
      showMissing(failed);
      return phone.dialogs.toast(failed[1]);
    }
    if (vStatus === '01' && upgradeDue)
      return openEMPWindow('crm/views/repairbill/technicalServiceUpgrade', { vBillNo, vType: 1 });
    if (nextState() === '02') return checkException('SVC01');
    if (nextState() === '04') return checkScanFlag() && saveRepairStatus();
    if (nextState() === '05') return steps.start();
    if (nextState() === '03') return steps.complete();
  }

  /** Asks the support server first. The step goes on at once, or with the station's reason for the delay. */
  async function checkException(type: ExceptionType): Promise<void> {
    if (await checkExceptionDud(page, type, vBillNo, exceptionInfo)) await goOn(type);
  }
  async function goOn(type: ExceptionInfo['vUnsType']): Promise<void> {
    if (type === 'SVC01' || type === 'SVC04') return saveRepairStatus();
    endMasks();
    if (type === 'SVC02') openEMPWindow('crm/views/repairbill/taskingselect', { vBillNo, exceptionInfo });
    if (type === 'SVC03') await steps.jumpRescueStartAndEnd();
  }

  /** True when the vehicle's code need not be scanned any more. Else the scanner opens, and sends the tap again. */
  function checkScanFlag(): boolean {
    if (!scanDue) return true;
    endMasks();
    openEMPWindow('crm/views/repairbill/car_scan', { vBillNo, vStatus: nextState()! });
    return false;
  }

  /** The completion cancels open support requests: those count that have been made since the bill was shown. */
  async function recordNow(): Promise<BillRecord> {
    const now = await askService<BillDetail>('/BillTest/RepairBillQueryDetail', { vBillNo }, quietly);
    return (now.ok && now.reply.vData) || bill.peek();
  }
  async function mayComplete({ vIsCanComplete }: BillRecord): Promise<boolean> {
    const flag = String(vIsCanComplete);
    if (flag !== '1' && flag !== '2') return true;
    endMasks();
    if (flag === '2') return askUser('尚有未完成的支持申请，确认将取消支持申请，是否继续？');
    await tellUser('该报修单存在未确认解决的技术支持，请确认后进行操作！');
    return false;
  }

  async function saveRepairStatus(): Promise<void> {
    const vStatusNew = nextState();
    const record = vStatusNew === '03' ? await recordNow() : bill.peek();
    if (!vStatusNew || (vStatusNew === '03' && !(await mayComplete(record)))) return endMasks();
    const { vStatus, vBillSource, vDesc, vIsExistSupport } = record;
    const { serviceType, custName, custTel, part, symptom, goods, otherFault, description } = form.now();
    const own = vStatus === '01' && String(vBillSource) === '7';
    const data = {
      vBillNo,
      vServiceType: serviceType,
      vStatusNew,
      nRepairGroupId: '',
      vCustName: own ? custName : '',
      vCustTel: own ? custTel : '',
      vGoodsType: goods,
      vDesc,
      vDesc2: `故障描述：${description}`,
      exceptionInfo,
      vIsExistSupport,
      vServiceFirstFaultCode: part,
      vServiceSecondCode: symptom,
      vOhterFault: otherFault,
    };
    startMasks();
    const asked = askService('/BillTest/RepairBillStatusUpdate', data, { failure: 'silent' });
    const answer = await settle(asked, vBillNo, vStatusNew);
    if (answer.ok) {
      moved(vStatusNew);
      await tell(String(answer.reply.message || '信息提交成功'));
      if (menu === '04' && vStatusNew === '03') closeWindow(shell);
    } else {
      endMasks();
      phone.dialogs.toast(answer.text);
    }
  }

  /** The service has the bill in its next state: everybody who shows it hears of that. */
  function moved(vStatus: BillState): void {
    const vServiceType = form.now().serviceType;
    bill.value = { ...bill.peek(), vStatus, vServiceType };
    fire(taskList, 'refreshList');
    fire(shell, 'reSetBtnSubmitText', { vStatus, vServiceType });
    endMasks();
    fire(shell, 'changeScanFlag', { isScanFlag: 1 });
  }

  /** Gives the bill back to the service, which finds somebody else. */
  async function refuse(): Promise<void> {
    startMasks();
    const answer = await askService('/BillTest/RefuseBill', { vBillNo }, { failure: 'silent' });
    endMasks();
    if (!answer.ok) return tell(answer.text);
    fire(taskList, 'refreshList');
    await tell('信息提交成功');
    closeWindow(shell);
  }

  /** A second tap while a step runs would take the bill one state too far. */
  let running = false;
  const oneAtATime =
    <D>(act: (detail: D) => unknown) =>
    async (detail: D) => {
      if (running) return;
      running = true;
      try {
        await act(detail);
      } finally {
        running = false;
      }
    };

  return {
    bill,
    form,
    pushed,
    take,
    checkException,
    checkScanFlag,
    saveRepairStatus,
    moved,
    /** The state that the button leads to. */
    nextState,
    exceptionInfo: () => exceptionInfo,
    /** What the page hears. */
    on(own: OwnSteps) {
      steps = own;
      return {
        submitData: oneAtATime(submitData),
        exceptionSubmit: oneAtATime((answer: { exceptionInfo: ExceptionInfo }) => {
          exceptionInfo = answer.exceptionInfo;
          return goOn(exceptionInfo.vUnsType);
        }),
        changeScanFlag({ isScanFlag }: { isScanFlag: number }) {
          scanDue = isScanFlag === 1;
        },
        changeCreateSvc() {
          pushed.value = true;
        },
      };
    },
  };
}
