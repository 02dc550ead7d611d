import type { Check } from '../../common/checks';
import { isMobile, stringLength } from '../../common/text';
import { type BillDetail, type BillRecord, BillState, type FaultPart, type ServiceType } from './bill';

/** What the station fills in before it accepts a bill. */
export interface Acceptance {
  serviceType: ServiceType;
  custName: string;
  custTel: string;
  /** Codes of the fault part, its symptom and the load. */
  part: string;
  symptom: string;
  goods: string;
  otherFault: string;
  /** What the station adds to the customer's words. */
  description: string;
}

/** The codes for "another fault" and "no fault": both need words in `otherFault`. */
const wordy = ['8888', '9999'];

const partOf = (parts: FaultPart[] | undefined, code: string) =>
  parts?.find(({ vServiceFirstvCode }) => vServiceFirstvCode === code);
export const symptomsOf = (parts: FaultPart[] | undefined, part: string) =>
  partOf(parts, part)?.vServiceSecondOptions ?? [];

/** The form in the words of the bill, which shows it once it is accepted. */
export function asShown(form: Acceptance, parts?: FaultPart[], goods?: BillDetail['vDataList1']) {
  const { serviceType, custName, custTel, otherFault, part, symptom } = form;
  return {
    vServiceType: serviceType,
    vCustName: custName,
    vCustTel: custTel,
    vOhterFault: otherFault,
    vServiceFirstFaultName: partOf(parts, part)?.vServiceFirstName,
    vServiceSecondName: symptomsOf(parts, part).find(({ vServiceSecondCode }) => vServiceSecondCode === symptom)
      ?.vServiceSecondName,
    vGoodsTypeName: goods?.find(({ VGOODSTYPE }) => VGOODSTYPE === form.goods)?.VGOODSTYPENAME,
  };
}

/** Bills from this source may name the wrong sender: until the acceptance the station can correct him. */
export const mayCorrectSender = ({ vStatus, vBillSource }: BillRecord) =>
  vStatus === BillState.reported && vBillSource === '7';

/** What stands in the way of the step, in the form's order. Only a bill that waits for its acceptance has a form. */
export function acceptanceChecks(bill: BillRecord, form: Acceptance, parts?: FaultPart[]): Check[] {
  const { custName, custTel, part, symptom, goods, otherFault } = form;
  const type: Check = [!form.serviceType, '服务类型不能为空，请重新选择！', '服务类型'];
  if (bill.vStatus !== BillState.reported) return [type];
  const mayCorrect = mayCorrectSender(bill);
  return [
    type,
    [mayCorrect && !custName.trim(), '送修人不能为空，请重新输入！', '送修人'],
    [mayCorrect && !custTel, '手机号不能为空，请重新输入！', '手机号'],
    [mayCorrect && !isMobile(custTel), '手机号格式不正确，请重新输入！', '手机号'],
    [parts?.length && !part, '请选择故障部位！', '故障部位'],
    [symptomsOf(parts, part).length && !symptom, '请选择故障现象！', '故障现象'],
    [wordy.includes(symptom) && !otherFault, '请输入其他故障！', '其他故障：'],
    // @outside A text of blanks alone is refused in the same words as one that is too long.
    [
      otherFault && (!otherFault.trim() || stringLength(otherFault) > 40),
      '其他故障不能超过20个汉字，请重新输入！',
      '其他故障：',
    ],
    [!goods, '装载货物不能为空，请重新选择！', '装载货物'],
  ];
}
