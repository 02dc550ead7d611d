/** Why a key account's vehicle licence is not photographed. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { stringLength } from '../../../common/text';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { submit } from '../../../common/ui/submit';
import { closeWindow, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { billChanged } from '../../repairbill/shell';
import { askService } from '../../service';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/noupload_reason': { params: { vBillNo: string; vVIN: string } };
  }
}

const { vBillNo = '', vVIN = '' } = paramsOf('crm/views/repairbill/noupload_reason');
const reason = signal('');
/** Ten Chinese characters, as each of them counts two. */
const least = 20;

function save() {
  const vReason = reason.value;
  const words = vReason.replace(/\s/g, '');
  return submit({
    warn: 'toast',
    checks: [
      [!words, '原因描述不能为空，请重新输入！'],
      [stringLength(words) < least, '请输入10个字以上的原因描述！'],
    ],
    post: (quiet) => askService('/BillTest/NoUploadXSZReason', { vBillNo, vVIN, vReason }, quiet),
    proof: 'send again',
    changed: billChanged,
    done: '信息提交成功',
    after: () => closeWindow(),
  });
}

screen('crm/views/repairbill/noupload_reason', {
  settings: crmSettings,
  view: () => (
    <Page
      title="不上传原因"
      foot={
        <Button kind="main" onTap={save}>
          保存
        </Button>
      }
    >
      <Card>
        <TextRow label="原因描述：(10个字以上)" placeholder="请输入原因" value={reason} />
      </Card>
    </Page>
  ),
});
