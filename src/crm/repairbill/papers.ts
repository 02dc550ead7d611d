import { phone } from '../../common/phone';
import { askUser, tellUser } from '../../common/ui/message_box';
import { wtsPop } from '../../common/ui/tips_pop';
import { openEMPWindow } from '../../common/windows';
import { type BillRecord, ExceptionType, ServiceType } from './bill';
import type { PaperKind } from './reviews';
import type { BillWork, OwnSteps } from './work';

const covered = { tag: '保用', message: '单一保内业务请按"保内业务"开始维修！', btn: '保内业务' };
const letter = { tag: '自费', message: '托管/全包服务请按“委托书申请”等待客户审批！', btn: '委托书申请' };
const testCar = { tag: '', message: '自费服务请按“委托书申请”填写申请单等待客户审批！', btn: '委托书申请' };

/** Names the missing paper, or opens the screen that supplies it. The user then taps the bill's button again. */
type Missing = () => unknown;

/**
 * The papers that a repair needs: the customer's authorisation letter before it starts, the settlement sheet before it is
 * complete. What is missing is said, or the screen opens that supplies it.
 */
export function papers(work: BillWork): Pick<OwnSteps, 'start' | 'complete'> {
  const { vBillNo, bill, isPushed, isCurrent, checkException, checkScanFlag, saveRepairStatus } = work;
  /** Applies for the review of a paper: "01" the letter, "02" the settlement sheet. */
  const apply = (vType: PaperKind) =>
    openEMPWindow('crm/views/repairbill/attorney_check', { vBillNo, vOprtType: '0', vType });

  /** The reason for the refusal stands where the user applies again. */
  const refused = async (vType: PaperKind, text = '') => (await askUser(text, ['查看审核', '关闭'])) && apply(vType);

  function beforeStart(record: BillRecord): Missing | undefined {
    if (record.vNeedAdtWTS === '1') {
      if (record.vExistsWTS === '0') return () => phone.dialogs.toast('请先上传委托书！');
      if (record.vWTSAdtFlag === '1') return () => refused('01', record.vAdtWaringMsg);
      return record.vWTSAdtFlag === '0' ? () => chooseWay(record) : undefined;
    }
    const wantsLetter = record.vServiceType === ServiceType.station || record.vServiceType === ServiceType.rescue;
    if (wantsLetter && record.vExistsDMSWTS === '0' && !isPushed())
      return () => openEMPWindow('crm/views/repairbill/svc_bill_create', { VBXBillNO: vBillNo });
  }
  async function chooseWay({ vNeedAppPic, vNeedLicensePic, vIsTestCar }: BillRecord) {
    /** @outside While a photo is due, a test vehicle has the same choice as any other. */
    const photosDue = vNeedAppPic === '1' || vNeedLicensePic === '1';
    const way =
      vIsTestCar === '1' && !photosDue
        ? await wtsPop({ title: '试验车维修方式', data: [testCar] })
        : await wtsPop({ title: '维修方式选择', data: [covered, letter] });
    if (way === covered) return saveRepairStatus();
    if (way) apply('01');
  }

  function beforeCompletion(record: BillRecord): Missing | undefined {
    if (record.vServiceType === ServiceType.station && record.vExistsDMSWTS === '0')
      return () => phone.dialogs.toast('请在ZUV上传委托书!');
    if (record.vNeedJSD !== '1') return;
    if (record.vExistsJSD === '0')
      return () => tellUser('请在ZUV系统中维护结算单，结算单维护后在APP端进行结算单审核申请！');
    if (record.vNeedAdtJSD !== '1') return;
    if (record.vJSDAdtFlag === '0') return () => apply('02');
    if (record.vJSDAdtFlag === '1') return () => refused('02', record.vJSDAdtWaringMsg);
  }

  /** Before the user is stopped the bill is read again, as somebody may have supplied the paper in the meantime. */
  const gate = (missingIn: (record: BillRecord) => Missing | undefined, goOn: () => unknown) => async () => {
    if (missingIn(bill.peek()) && !(await isCurrent())) return;
    return (missingIn(bill.peek()) ?? goOn)();
  };
  return {
    start: gate(beforeStart, saveRepairStatus),
    complete: gate(beforeCompletion, () => checkScanFlag() && checkException(ExceptionType.completion)),
  };
}
