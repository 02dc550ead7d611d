/** The problem is solved: the station says by whom, and rates the experts who took part. */
import '../../service_support/expert.css';
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { TicksRow } from '../../../common/ui/form_rows';
import { Button, Card, Page, Row, Segments, TextRow } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, operator } from '../../service';
import { Face } from '../../service_support/face';
import { type FormParams, ledTo } from '../../service_support/requests';
import type { RatedExpert } from '../../service_support/services';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/confirm_solve_evaluate': { params: FormParams };
  }
}

const {
  vBillNo = '',
  vBillId = '',
  dtstamp = '',
  vStatues = '',
} = paramsOf('dud/views/service_support/confirm_solve_evaluate');

type Appraisal = '0' | '1' | '3';
const appraisals: { key: Appraisal; name: string }[] = [
  { key: '0', name: '未联系' },
  { key: '1', name: '未解决' },
  { key: '3', name: '已解决' },
];
const experts = makeReading(async () => {
  const answer = await askSupport('/sup/app/getConfirmSolveDataList', { ...operator(), vBillNo });
  return answer.ok && (answer.reply.data ?? []);
});
const given = signal<Record<string, Appraisal>>({});
const appraisalOf = ({ nExpertID = '' }: RatedExpert) => given.value[nExpertID] ?? '0';

const solvers = [
  { code: '1', text: '技术支持专家' },
  { code: '0', text: '我自己或本站人员' },
];
const solver = signal(['1']);
const isByExperts = () => solver.value[0] === '1';
const vContent = signal('');

/** The confirmation closes the request, and experts can't be rated later. So their names have to be read before. */
async function confirm() {
  const byExperts = isByExperts();
  if (byExperts && !experts.data.peek()) await experts.load();
  const rated = byExperts ? experts.data.peek() : [];
  if (!rated) return;
  const ratings = rated.map((one) => ({ nExpertID: one.nExpertID ?? '', vAppraise: appraisalOf(one) }));
  const sent = {
    vContent: vContent.value.trim(),
    vType: byExperts ? '1' : '0',
    // When the station has solved the problem itself, the service expects an empty text, not an empty list.
    vData: byExperts ? ratings : ('' as const),
  };
  await submit({
    question: '是否确认解决？',
    post: (quiet) =>
      askSupport('/sup/app/saveConfirmSolveEvaluate', { ...operator(), vBillNo, vBillId, dtstamp, ...sent }, quiet),
    proof: ledTo(vBillNo, vStatues, ['50'], sent),
    changed: () => fireOpener('refreshData'),
    after: () => closeWindow(),
  });
}

screen('dud/views/service_support/confirm_solve_evaluate', {
  settings: dudSettings,
  initLoading: experts.load,
  view: () => (
    <Page
      title="确认已解决"
      foot={
        <Button kind="main" onTap={confirm}>
          确认解决
        </Button>
      }
    >
      <Card>
        <TicksRow label="由谁解决" entries={solvers} value={solver} one />
      </Card>
      {isByExperts() && (
        <Card title="专家评价">
          <Read of={experts}>
            {(rated) =>
              rated.length ? (
                rated.map((expert) => (
                  <div key={expert.nExpertID} class="row expert-rating">
                    <Face address={expert.vPersonUrl} name={expert.vExpertName} />
                    <span>
                      <b>{expert.vExpertName}</b>
                      <small>{expert.vExpertTypeName}</small>
                    </span>
                    <Segments
                      tabs={appraisals}
                      active={appraisalOf(expert)}
                      onChoose={(appraisal) => {
                        given.value = { ...given.value, [expert.nExpertID ?? '']: appraisal };
                      }}
                    />
                  </div>
                ))
              ) : (
                <Row label="没有专家参与" />
              )
            }
          </Read>
        </Card>
      )}
      <Card>
        <TextRow label="最终解决方案" value={vContent} placeholder="选填" />
      </Card>
    </Page>
  ),
});
