/** One production application, and the step that its user's organisation takes with it. */
import { signal } from '@preact/signals';
import { phone } from '../../common/phone';
import { call } from '../../common/requests';
import { FactRows, known } from '../../common/ui/fact_rows';
import { ListEnd, wholeList } from '../../common/ui/list';
import { Button, Card, LongRow, Page, Row, TextRow } from '../../common/ui/pieces';
import { closeWindow, openEMPWindow, paramsOf } from '../../common/windows';
import { approvalScreen, approver } from '../approver';
import { AskedHead, dayOf } from '../asked';
import { decide } from '../decide';
import type { Application, NavType } from '../production/application';
import { StateOf } from '../production/state_of';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/produceApply_detail': { params: { applyId: string; navType: NavType; vflag: 0 | 1 } };
  }
}

const { applyId = '', navType = '0', vflag = 0 } = paramsOf('zrx/views/produceApply_detail');
const auditComent = signal('');
const applications = wholeList<Application>({
  fetch: () =>
    call('/ZRXService/getSalb017Data', { nsalb017id: applyId, ncompanyid: approver?.companyid }, { failure: 'toast' }),
  read: ({ datalist }) => datalist?.slice(0, 1),
});

/** What the step is called, forward and backward, by whom it is taken. */
const steps = [
  {
    forward: { name: '审核通过', done: '审核成功！' },
    backward: { name: '取消审核', done: '取消审核成功！' },
  },
  {
    forward: { name: '确认', done: '确认成功！' },
    backward: { name: '驳回', done: '驳回成功！' },
  },
][vflag]!;
/** Whoever sends an audited application back says why. */
const needsReason = ({ VFINISHSTATE }: Application) => vflag === 1 && String(VFINISHSTATE) === '20';

const send = (vfx: '0' | '1', vbhyy: string, done: string, checks: Parameters<typeof decide>[0]['checks'] = []) =>
  decide({
    checks,
    warn: 'toast',
    url: '/ZRXService/auditSalb017',
    data: { nsalb017id: applyId, vflag, vfx, vbhyy, noperator: approver?.userid },
    done,
    failure: '操作失败！:',
    event: 'refreshData',
    reload: () => applications.refresh(),
    after: () => closeWindow(),
  });
async function audit() {
  const isSure = vflag === 0 || (await phone.dialogs.confirm('您确定执行当前操作？', '提示', ['确定', '取消'])) === 0;
  if (isSure) await send('0', '', steps.forward.done);
}
function cancelAudit(application: Application) {
  const reason = needsReason(application) ? auditComent.value : '';
  return send('1', reason, steps.backward.done, [[needsReason(application) && !reason.trim(), '请输入驳回原因！']]);
}

/** What waits for this step goes forward; what has passed it goes back. The top may also send back what waits. */
function Steps({ of: { VFINISHSTATE: state }, of: application }: { of: Application }) {
  const passed = navType === '1' || ['20', '30'].slice(vflag).includes(String(state));
  const goesBack = vflag === 1 ? String(state) !== '40' : passed;
  return (
    <>
      {goesBack && (
        <Button kind="danger" onTap={() => cancelAudit(application)}>
          {steps.backward.name}
        </Button>
      )}
      {!passed && (
        <Button kind="main" onTap={audit}>
          {steps.forward.name}
        </Button>
      )}
    </>
  );
}

const Detail = ({ of: application }: { of: Application }) => (
  <>
    <AskedHead of={application} amount={application.NAMT} state={<StateOf of={application} />} />
    <Card title={application.VPRODNAME}>
      <FactRows of={known({ 数量: application.NNUM, 需求日期: dayOf(application.DNEED) })} />
      <Row
        label="配置对比"
        hint="查看"
        onTap={() => openEMPWindow('zrx/views/produceApply_config_detail', { nsalb017id: applyId })}
      />
      <LongRow label="上次驳回原因">{application.VBHYY}</LongRow>
    </Card>
    {needsReason(application) && (
      <Card>
        <TextRow label="驳回原因" placeholder="驳回时必填" value={auditComent} />
      </Card>
    )}
  </>
);

approvalScreen('zrx/views/produceApply_detail', {
  initLoading: () => applications.restart(),
  view() {
    const [application] = applications.rows.value;
    return (
      <Page title="生产申请" foot={application && <Steps of={application} />}>
        {application ? <Detail of={application} /> : <ListEnd of={applications} />}
      </Page>
    );
  },
});
