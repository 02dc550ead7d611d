/** The problem is solved: the station says by whom, and rates the experts who took part. */
import '../../service_support/expert.css';
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { TicksRow } from '../../../common/ui/form_rows';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { Button, Card, Page, Segments, TextRow } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { dudSettings } from '../../dud_app_settings';
import { askSupport, supportUser } from '../../service';
import { type Confirming, confirmEnd } from '../../service_support/confirming';
import { Face } from '../../service_support/face';

declare module '../../../common/windows' {
  interface Screens {
    'dud/views/service_support/confirm_solve_evaluate': Confirming;
  }
}

const { vBillNo = '', vBillId = '', dtstamp = '' } = paramsOf('dud/views/service_support/confirm_solve_evaluate');

interface Expert {
  nExpertID: string;
  vExpertName?: string;
  vExpertTypeName?: string;
  vPersonUrl?: string;
}
type Appraisal = '0' | '1' | '3';
const appraisals: { key: Appraisal; name: string }[] = [
  { key: '0', name: '未联系' },
  { key: '1', name: '未解决' },
  { key: '3', name: '已解决' },
];
const experts = wholeList<Expert>({
  fetch: () => askSupport('/sup/app/getConfirmSolveDataList', { nOperatorID: supportUser().id, vBillNo }),
  read: ({ data }) => data,
});
const given = signal<Record<string, Appraisal>>({});
const appraisalOf = ({ nExpertID }: Expert) => given.value[nExpertID] ?? '0';

const solvers = [
  { code: '1', text: '技术支持专家' },
  { code: '0', text: '我自己或本站人员' },
];
const solver = signal(['1']);
const vContent = signal('');

const confirm = () =>
  confirmEnd('/sup/app/saveConfirmSolveEvaluate', '是否确认解决？', () => {
    const [vType] = solver.value;
    const ratings = experts.rows.value.map((one) => ({ nExpertID: one.nExpertID, vAppraise: appraisalOf(one) }));
    return {
      vBillNo,
      vContent: vContent.value.trim(),
      vType,
      vData: vType === '1' ? ratings : '',
      vBillId,
      dtstamp,
    };
  });

screen('dud/views/service_support/confirm_solve_evaluate', {
  settings: dudSettings,
  initLoading: () => experts.refresh(),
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
      {solver.value[0] === '1' && (
        <>
          {experts.rows.value.length > 0 && (
            <Card title="专家评价">
              {experts.rows.value.map((expert) => (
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
                      given.value = { ...given.value, [expert.nExpertID]: appraisal };
                    }}
                  />
                </div>
              ))}
            </Card>
          )}
          <ListEnd of={experts} empty="没有专家参与" />
        </>
      )}
      <Card>
        <TextRow label="最终解决方案" value={vContent} placeholder="选填，供其他服务站参考" />
      </Card>
    </Page>
  ),
});
