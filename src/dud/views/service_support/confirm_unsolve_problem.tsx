/** The problem is not solved: back to the experts, or the station goes on by itself. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { TicksRow } from '../../../common/ui/form_rows';
import { Button, Card, Page, TextRow } from '../../../common/ui/pieces';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, operator } from '../../service';
import { type FormParams, ledTo } from '../../service_support/requests';
import { asked } from '../../service_support/technical';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/confirm_unsolve_problem': { params: FormParams };
  }
}

const {
  vBillNo = '',
  vBillId = '',
  dtstamp = '',
  vStatues = '',
} = paramsOf('dud/views/service_support/confirm_unsolve_problem');
const ways = [
  { code: '01', text: '返回技术专家继续解决问题，直到问题解决。' },
  { code: '02', text: '取消本次支持申请，自行解决问题。' },
];
const way = signal(['01']);
const vContent = signal('');

function confirm() {
  const sent = { vContent: vContent.value, vType: way.value[0] ?? '01' };
  return submit({
    question: '是否确认？',
    post: (quiet) => askSupport('/sup/app/saveUnSolve', { ...operator(), vBillNo, vBillId, dtstamp, ...sent }, quiet),
    // The request is with the experts again, or cancelled ("90").
    proof: ledTo(vBillNo, vStatues, sent.vType === '01' ? asked : ['90'], sent),
    changed: () => fireOpener('refreshData'),
    after: () => closeWindow(),
  });
}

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
