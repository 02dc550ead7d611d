import { signal } from '@preact/signals';
import { firstFailed } from '../../common/checks';
import { phone } from '../../common/phone';
import type { Answer, CallOptions } from '../../common/requests';
import { showMask } from '../../common/ui/mask';
import { askUser, tellUser } from '../../common/ui/message_box';
import { showMissing } from '../../common/ui/missing_row';
import { settle } from '../../common/ui/submit_old';
import { closeWindow, type EventsOf, fire, openEMPWindow, type ParamsOf } from '../../common/windows';
import { askService, quietly } from '../service';
import { acceptanceChecks } from './acceptance';
import type { BillRecord, BillState, ExceptionInfo, ExceptionType } from './bill';
import { checkExceptionDud } from './exception_check';
import { heldBill } from './held_bill';
import { shownBy } from './reached';
import { type billPage, endMasks, shell, startMasks, taskList } from './shell';
import { getStatusNew } from './states';

const tell = (text: string) => phone.dialogs.alert(text, 'zu青衡');

/** What changes the bill at its service. */
interface Step {
  post: (quiet: CallOptions) => Promise<Answer<{ message?: string }>>;
  /** The bill shows that it has been done. */
  isDone: (bill: BillRecord) => boolean;
  done: (message?: string) => unknown;
  /** How a refusal is told. */
  refused: (text: string) => unknown;
}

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
export function billWork(given: Partial<ParamsOf<typeof billPage>>) {
  const { vMenuType: menu, vFaultList } = given;
  const held = heldBill(given);
  const { vBillNo, bill, form, readBill, isCurrent } = held;
  /** The same record for all steps of this page: what one check leaves, the next one keeps. */
  let exceptionInfo: ExceptionInfo = { vUnsType: '', vSuccess: '', vNeedReason: '', vReason: '', vRemark: '' };
  /** At which step the station has said why it is late. */
  let explained: ExceptionInfo['vUnsType'] = '';
  let upgradeDue = String(given.vServiceUpgrade) === '1';
  let scanDue = false;
  /** The dealer system has the bill, and can write its authorisation letter. */
  const pushed = signal(false);

  const nextState = () => getStatusNew({ state: bill.peek().vStatus, type: form.now().serviceType, menu });

  /** The last step, while nobody knows how it has ended. */
  let open: Step | undefined;
  /** Sends a step and goes on from its true end. Everybody who shows the bill hears of it. */
  async function takeStep(step: Step): Promise<unknown> {
    startMasks();
    const look = shownBy(vBillNo, step.isDone);
    const answer = await settle({
      // The masks stand until the end is known.
      post: (quiet) => step.post({ ...quiet, mask: false }),
      look(quiet) {
        showMask('正在核对…');
        return look(quiet);
      },
    });
    if (!answer.ok && answer.end === 'refused') await readBill(quietly);
    endMasks();
    open = !answer.ok && answer.end === 'lost' ? step : undefined;
    if (answer.ok) return step.done(answer.reply.message);
    fire(taskList, 'refreshList');
    return answer.end === 'refused' ? step.refused(answer.text) : tellUser(answer.text);
  }
  /** The bill tells what became of that step, before anything is sent again. True when there is nothing left to do. */
  async function hasEnded({ isDone, done }: Step): Promise<boolean> {
    const { vStatus } = bill.peek();
    const record = await readBill();
    if (!record) return true;
    open = undefined;
    if (isDone(record)) await done();
    return isDone(record) || record.vStatus !== vStatus;
  }

  let steps: OwnSteps;
  async function submitData({
    isScanFlag,
    vServiceUpgrade,
  }: EventsOf<typeof billPage>['submitData']): Promise<unknown> {
    if (typeof isScanFlag === 'number') scanDue = isScanFlag === 1;
    if (typeof vServiceUpgrade === 'number') upgradeDue = vServiceUpgrade === 1;
    if (open && (await hasEnded(open))) return;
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
    const { info, goesOn } = await checkExceptionDud(type, vBillNo, exceptionInfo, explained === type);
    exceptionInfo = info;
    if (goesOn) await goOn(type);
  }
  async function goOn(type: ExceptionInfo['vUnsType']): Promise<unknown> {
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

  async function mayComplete({ vIsCanComplete }: BillRecord): Promise<boolean> {
    const flag = String(vIsCanComplete);
    if (flag !== '1' && flag !== '2') return true;
    if (flag === '2') return askUser('尚有未完成的支持申请，确认将取消支持申请，是否继续？');
    await tellUser('该报修单存在未确认解决的技术支持，请确认后进行操作！');
    return false;
  }

  async function saveRepairStatus(): Promise<unknown> {
    const vStatusNew = nextState();
    if (!vStatusNew) return endMasks();
    // The completion cancels open support requests: those count that have been made since the bill was shown.
    if (vStatusNew === '03' && !((await isCurrent()) && (await mayComplete(bill.peek())))) return;
    const { vStatus, vBillSource, vDesc, vIsExistSupport } = bill.peek();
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
    return takeStep({
      post: (quiet) => askService('/BillTest/RepairBillStatusUpdate', data, quiet),
      isDone: (now) => now.vStatus === vStatusNew,
      async done(message = '信息提交成功') {
        moved(vStatusNew);
        await tell(message);
        if (menu === '04' && vStatusNew === '03') closeWindow(shell);
      },
      refused: phone.dialogs.toast,
    });
  }

  /** The service has the bill in its next state: everybody who shows it hears of that. */
  function moved(vStatus: BillState): void {
    held.move(vStatus);
    fire(taskList, 'refreshList');
    fire(shell, 'reSetBtnSubmitText', { vStatus, vServiceType: form.now().serviceType });
    endMasks();
    fire(shell, 'changeScanFlag', { isScanFlag: 1 });
  }

  /** Gives the bill back to the service, which finds somebody else. */
  const refuse = () =>
    takeStep({
      post: (quiet) => askService('/BillTest/RefuseBill', { vBillNo }, quiet),
      isDone: ({ vStatus }) => vStatus !== '22',
      async done() {
        fire(taskList, 'refreshList');
        await tell('信息提交成功');
        closeWindow(shell);
      },
      refused: tell,
    });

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
    ...held,
    pushed,
    takeStep,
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
          explained = exceptionInfo.vUnsType;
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
