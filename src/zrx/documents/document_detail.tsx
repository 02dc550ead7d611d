import { signal } from '@preact/signals';
import { call } from '../../common/requests';
import { DateRow } from '../../common/ui/date_rows';
import { FactRows, known } from '../../common/ui/fact_rows';
import { ListEnd, wholeList } from '../../common/ui/list';
import { Button, Card, Page, TextRow } from '../../common/ui/pieces';
import { closeWindow, paramsOf } from '../../common/windows';
import { approvalScreen, operator, organisations } from '../approver';
import { AskedHead, dayOf } from '../asked';
import { decide } from '../decide';
import { type DocumentKind, type DocumentRecord, isIn, stateOf, waiting } from './kinds';

type DetailScreens = Record<
  `zrx/views/${DocumentKind['page']}_detail`,
  { params: { VFINISHSTATE: string | number; VDOVID: string } }
>;
declare module '../../common/windows' {
  interface Screens extends DetailScreens {}
}

interface Decision {
  name: string;
  kind: 'main' | 'danger';
  P_FX: '0' | '1';
  done: string;
  failure: string;
}
const approval: Decision = { name: '审核通过', kind: 'main', P_FX: '0', done: '审核成功！', failure: '审核失败！:' };
const cancellation: Decision = {
  name: '取消审核',
  kind: 'danger',
  P_FX: '1',
  done: '取消审核成功！',
  failure: '取消审核失败！:',
};
/** Dealers may look, but not decide. */
const isDealerUser = organisations.some(({ ORGTYPE }) => ORGTYPE === 'B10');

/** One document, to be approved; or an approved one, whose approval can be taken back. */
export function documentDetail(id: keyof DetailScreens, kind: DocumentKind) {
  const { VFINISHSTATE = waiting, VDOVID } = paramsOf(id);
  const auditComent = signal('');
  const dplandate = signal('');

  const records = wholeList<DocumentRecord>({
    fetch: () => call(kind.detail, { ...operator, V_STATES: 10, V_ID: VDOVID }, { failure: 'toast' }),
    read({ datalist }) {
      const rows: DocumentRecord[] = datalist ?? [];
      dplandate.value ||= dayOf(rows[0]?.DFIRSTPLANDATE);
      return rows.map((record) => ({ ...record, VFINISHSTATE: record.VFINISHSTATE ?? VFINISHSTATE }));
    },
  });

  function auditOrder(record: DocumentRecord, { P_FX, done, failure }: Decision) {
    const { ID, DTSTAMP, NPRODUCTID, NPLANQTY } = record;
    return decide({
      url: kind.decision,
      data: {
        ...operator,
        N_DOCID: ID,
        ...(kind.planned && { P_NPRODUCTID: NPRODUCTID }),
        P_DTSTAMP: DTSTAMP,
        P_STEP_ID: kind.step,
        P_FX,
        ...(kind.planned && { P_NUM: NPLANQTY, P_DSCHEDULE: dplandate.value }),
        P_VREMAKR: auditComent.value || '手机端审核_',
      },
      done,
      failure,
      event: 'refreshPreorders',
      reload: () => records.refresh(),
      after: () => closeWindow(),
    });
  }

  /** The one that fits where the document stands. */
  function decisionOn(record?: DocumentRecord) {
    if (!record || isDealerUser) return undefined;
    if (isIn(waiting)(record)) return approval;
    return isIn(kind.approved)(record) ? cancellation : undefined;
  }

  const Document = ({ of: [first, ...others] }: { of: readonly DocumentRecord[] }) =>
    first ? (
      <>
        <AskedHead of={first} amount={first.NAMT} state={stateOf(first, kind)} />
        {[first, ...others].map((record, at) => (
          <Card key={at} title={record.VPRODNAME}>
            <FactRows of={known(kind.facts(record))} />
          </Card>
        ))}
      </>
    ) : (
      <ListEnd of={records} />
    );

  approvalScreen(id, {
    initLoading: () => records.restart(),
    view() {
      const [record] = records.rows.value;
      const decision = decisionOn(record);
      return (
        <Page
          title={kind.title}
          foot={
            record &&
            decision && (
              <Button kind={decision.kind} onTap={() => auditOrder(record, decision)}>
                {decision.name}
              </Button>
            )
          }
        >
          <Document of={records.rows.value} />
          {decision && (kind.planned || kind.remarks) && (
            <Card>
              {kind.planned && <DateRow label="计划日期" min="2015-05-25" max="2049-12-31" chosen={dplandate} />}
              {kind.remarks && <TextRow label="审核意见" placeholder="选填" value={auditComent} />}
            </Card>
          )}
        </Page>
      );
    },
  });
}
