import { phone } from '../../common/phone';
import { call, getHostFullStr } from '../../common/requests';
import { hideMask, showMask } from '../../common/ui/mask';
import { fire, openEMPWindow } from '../../common/windows';
import { crmSettings } from '../crm_app_settings';
import { quietly } from '../service';
import type { ExceptionInfo, ExceptionType } from './bill';

const shell = 'crm/views/repairbill/repairmanagetab';
/** The check only informs: a support server that keeps silent doesn't hold anybody up for long. */
const patience = 15000;

interface Found {
  count: number | string;
  data: {
    status?: { vReasonEditDlr?: string; vUnsTypeText?: string };
    reasonList?: { V_ITEM_CODE: string; V_ITEM_VALUE: string }[];
  };
}

/**
 * Asks the service-support server whether a bill is late at this step, and writes into `info` what came of it. False
 * when the station has to give a reason first: the page for it is open and answers with `exceptionSubmit`. Masks stand
 * until the step itself takes them away.
 */
export async function checkExceptionDud(
  pageID: 'crm/views/repairbill/workdetailshome',
  vUnsType: ExceptionType,
  vBillNo: string,
  info: ExceptionInfo,
): Promise<boolean> {
  startMasks();
  info.vUnsType = vUnsType;
  const path = '/interven/app/getRepairStatus';
  const answer = await call<Found>(
    path,
    { vBillNo, vUnsType },
    {
      ...quietly,
      completeurl: getHostFullStr(crmSettings.hostDud) + path,
      paramsType: 'inParaJsonStr',
      reply: { field: 'code', value: 'S' },
      timeout: patience,
    },
  );
  info.vSuccess = answer.ok ? '1' : '0';
  if (!answer.ok) return true;
  const { count, data } = answer.reply;
  info.vNeedReason = Number(count) >= 1 ? '1' : '0';
  if (info.vNeedReason === '0' || String(data?.status?.vReasonEditDlr) !== '1') return true;
  endMasks();
  openEMPWindow('crm/views/repairbill/overtime_feedback', {
    reasonDictList: data.reasonList ?? [],
    vUnsTypeText: data.status?.vUnsTypeText ?? '',
    exceptionInfo: info,
    pageID,
  });
  return false;
}

let release = () => {};
/** A step is on its way: the bill's shell has a mask of its own over its buttons, and nobody leaves. */
export function startMasks(): void {
  fire(shell, 'showMask');
  showMask();
  release();
  release = phone.windows.onBack(() => phone.dialogs.toast('正在提交，请稍候'));
}
export function endMasks(): void {
  release();
  release = () => {};
  fire(shell, 'closeMask');
  hideMask();
}
