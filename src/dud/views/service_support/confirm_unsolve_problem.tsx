/** The problem is not solved: back to the experts, or the station goes on by itself. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { TicksRow } from '../../../common/ui/form_rows';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { type Confirming, confirmEnd } from '../../service_support/confirming';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/confirm_unsolve_problem': Confirming;
  }
}

const { vBillNo = '', vBillId = '', dtstamp = '' } = paramsOf('dud/views/service_support/confirm_unsolve_problem');
const ways = [
  { code: '01', text: '返回技术专家继续解决问题，直到问题解决。' },
  { code: '02', text: '取消本次支持申请，自行解决问题。' },
];
const way = signal(['01']);
const vContent = signal('');

const confirm = () =>
  confirmEnd('/sup/app/saveUnSolve', '是否确认？', () => ({
    vBillNo,
    vContent: vContent.value,
    vType: way.value[0],
    vBillId,
    dtstamp,
  }));

screen('dud/views/service_support/confirm_unsolve_problem', {
  settings: dudSettings,
  view: () => (
    <Page
      title="确认未解决"
      foot={
        <Button kind="main" onTap={confirm}>
          确认
        </Button>
      }
    >
      <Card>
        <TicksRow label="接下来" entries={ways} value={way} one />
        <TextRow label="备注" value={vContent} placeholder="请说明还没有解决的问题" />
      </Card>
    </Page>
  ),
});
