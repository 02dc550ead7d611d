/** A bill is late at this step: the station says why, and the step goes on. */
import { signal } from '@preact/signals';
import { firstFailure } from '../../../common/checks';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { stringLength } from '../../../common/text';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { SelectRow } from '../../../common/ui/list_pop';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { closeWindow, fire, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import type { ExceptionInfo } from '../../repairbill/bill';
import { Reminder } from '../../repairbill/reminder';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/overtime_feedback': {
      params: {
        reasonDictList: { V_ITEM_CODE?: string; V_ITEM_VALUE?: string }[];
        vUnsTypeText: string;
        exceptionInfo: ExceptionInfo;
        /** @outside The window that waits for the reason. */
        pageID: 'crm/views/repairbill/workdetailshome';
      };
    };
  }
}

const { reasonDictList, vUnsTypeText = '', exceptionInfo, pageID } = paramsOf('crm/views/repairbill/overtime_feedback');
const reason = signal<Entry | null>(null);
const remark = signal('');
/** 200 Chinese characters, as each of them counts two. */
const most = 400;

function confirm() {
  const vRemark = remark.value;
  const failure = firstFailure([
    [!reason.value, '异常原因不能为空，请重新选择！'],
    [!vRemark.trim(), '异常说明不能为空，请重新输入！'],
    [stringLength(vRemark) > most, '异常说明不能超过200个汉字，请重新输入！'],
  ]);
  if (failure) return phone.dialogs.toast(failure);
  // Without the bill's page nobody would take the reason, so the form stays open.
  if (!phone.windows.list().includes(pageID!)) return;
  fire(pageID!, 'exceptionSubmit', { exceptionInfo: { ...exceptionInfo!, vReason: reason.value!.code, vRemark } });
  closeWindow();
}

screen('crm/views/repairbill/overtime_feedback', {
  settings: crmSettings,
  view: () => (
    <Page
      title="超时原因反馈"
      foot={
        <Button kind="main" onTap={confirm}>
          确认
        </Button>
      }
    >
      <Reminder>当前报修单存在{vUnsTypeText}异常的情况，请填写异常原因：</Reminder>
      <Card>
        <SelectRow
          label="异常原因"
          required
          entries={entriesOf(reasonDictList, 'V_ITEM_CODE', 'V_ITEM_VALUE')}
          chosen={reason}
        />
        <TextRow label="异常说明" required placeholder="请输入异常说明~" value={remark} />
      </Card>
    </Page>
  ),
});
