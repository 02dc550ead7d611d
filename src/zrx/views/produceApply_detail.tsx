/** One production application. The user's office audits it, or the top of the sales organisation confirms it. */
import { signal } from '@preact/signals';
import type { Check } from '../../common/checks';
import { dayIn } from '../../common/dates';
import { phone } from '../../common/phone';
import { type CallOptions, call } from '../../common/requests';
import { FactRows, known } from '../../common/ui/fact_rows';
import { Button, Card, Empty, LongRow, Page, Row, TextRow } from '../../common/ui/pieces';
import { makeReading, Read } from '../../common/ui/reading';
import { closeWindow, openEMPWindow, paramsOf } from '../../common/windows';
import { approvalScreen, approver } from '../approver';
import { AskedHead } from '../asked';
import { decide } from '../decide';
import type { NavType } from '../production/application';
import type { Application } from '../production/services';
import { StateOf } from '../production/state_of';

declare module '../../common/windows' {
  interface Screens {
    'zrx/views/produceApply_detail': {
      params: {
        applyId: string;
        /** @outside The list's tab. */
        navType: NavType;
        /** 0: the user's office audits; 1: the top of the sales organisation confirms. */
        vflag: 0 | 1;
      };
    };
  }
}

const { applyId = '', vflag = 0 } = paramsOf('zrx/views/produceApply_detail');
/** @outside Why the application is sent back. */
const auditComent = signal('');

const read = (options: CallOptions) =>
  call('/ZRXService/getSalb017Data', { nsalb017id: applyId, ncompanyid: approver?.companyid }, options);
const reading = makeReading(async () => {
  const answer = await read({ failure: 'toast' });
  return answer.ok && (answer.reply.datalist ?? []);
});

/**
 * First an office's steps, then those of the top organisation. `from`: the states in which a step can be taken; `to`:
 * those that prove that it was stored. `StateOf` has their names.
 */
const steps = [
  {
    forward: { name: '审核通过', done: '审核成功！', from: ['10', '40'], to: ['20', '30'] },
    backward: { name: '取消审核', done: '取消审核成功！', from: ['20', '40'], to: ['10'] },
  },
  {
    forward: { name: '确认', done: '确认成功！', from: ['20'], to: ['30'] },
    backward: { name: '驳回', done: '驳回成功！', from: ['20', '30'], to: ['10', '20', '40'] },
  },
][vflag]!;
/** The top of the sales organisation has to say why it sends an audited application back. */
const needsReason = ({ VFINISHSTATE }: Application) => vflag === 1 && VFINISHSTATE === '20';

const send = (application: Application, vfx: '0' | '1', vbhyy: string, checks: Check[] = []) => {
  const { done, to } = vfx === '0' ? steps.forward : steps.backward;
  return decide({
    on: application,
    checks,
    warn: 'toast',
    post: (quiet) =>
      call('/ZRXService/auditSalb017', { nsalb017id: applyId, vflag, vfx, vbhyy, noperator: approver?.userid }, quiet),
    read,
    typed: [vbhyy],
    to,
    event: 'refreshData',
    failure: '操作失败！:',
    done,
    after: () => closeWindow(),
  });
};
/** @outside Only the top of the sales organisation is asked whether it is sure. */
async function audit(application: Application) {
  const isSure = vflag === 0 || (await phone.dialogs.confirm('您确定执行当前操作？', '提示', ['确定', '取消'])) === 0;
  if (isSure) await send(application, '0', '');
}
function cancelAudit(application: Application) {
  if (!needsReason(application)) return send(application, '1', '');
  const reason = auditComent.value;
  return send(application, '1', reason, [[!reason.trim(), '请输入驳回原因！', '驳回原因']]);
}

function Steps({ of: application }: { of: Application }) {
  const { VFINISHSTATE: state = '' } = application;
  return (
    <>
      {steps.backward.from.includes(state) && (
        <Button kind="danger" onTap={() => cancelAudit(application)}>
          {steps.backward.name}
        </Button>
      )}
      {steps.forward.from.includes(state) && (
        <Button kind="main" onTap={() => audit(application)}>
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
      <FactRows of={known({ 数量: application.NNUM, 需求日期: dayIn(application.DNEED) })} />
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
  initLoading: reading.load,
  view() {
    const application = reading.data.value?.[0];
    return (
      <Page title="生产申请" foot={application && <Steps of={application} />}>
        <Read of={reading}>{application ? <Detail of={application} /> : <Empty>没有找到该申请</Empty>}</Read>
      </Page>
    );
  },
});
