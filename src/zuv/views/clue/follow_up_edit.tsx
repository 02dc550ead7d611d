/** One follow-up of a lead: what the customer said and when to call again, or why he is lost. */
import { signal } from '@preact/signals';
import { type CallOptions, call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { MultiSelectRow } from '../../../common/ui/check_pop';
import { DateRow } from '../../../common/ui/date_rows';
import { type Entry, entriesOf, fromDictionary } from '../../../common/ui/entries';
import { ListEnd, wholeList } from '../../../common/ui/list';
import { type Choices, SelectRow } from '../../../common/ui/list_pop';
import { Button, Card, Page, Row, TextRow } from '../../../common/ui/pieces';
import { findIn, newRow, newStamp, submit } from '../../../common/ui/submit';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { dateOf, LeadHead } from '../../clue/lead_card';
import type { LeadParams } from '../../clue/lead_form';
import {
  type ChoiceName,
  checkPlan,
  choose,
  isDefeat,
  isFailed,
  isOutdone,
  newPlan,
  type Plan,
  planData,
  readPlan,
  sentPlan,
  toldPlan,
} from '../../clue/plan';
import type { FollowedLead } from '../../clue/services';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/clue/follow_up_edit': {
      /** For a new follow-up, whether it is the lead's first; for a stored one, its id and its stamp. */
      params: LeadParams & ({ firstF: 'Y' | 'N' } | { vfollowUpId: string; vdtstamp: string });
    };
  }
}

/** The parameters of a new and of a stored follow-up together. Only a stored one has a `vdtstamp`. */
const {
  vclueId = '',
  updDTstamp = '',
  filterD,
  firstF = '',
  vfollowUpId = '',
  vdtstamp = '',
}: Partial<LeadParams & { firstF: string; vfollowUpId: string; vdtstamp: string }> = paramsOf(
  'zuv/views/clue/follow_up_edit',
);
const plan = signal(newPlan());
const content = signal('');
const note = signal('');

/**
 * The lead, as the only row of a list, which can also say that there is none. The form opens when it knows the lead's
 * stamp, and what it would otherwise overwrite.
 */
const lead = wholeList<FollowedLead & { clewRemarks1?: string }>({
  async fetch() {
    const header = await call('/Clue/GetConfirmClueByID', { vclueId });
    if (!header.ok || !vdtstamp) return header;
    const answer = await call('/Clue/GetFollowByID', { vfollowid: vfollowUpId });
    if (!answer.ok) return answer;
    const followUp = answer.reply.datalist?.[0];
    if (!followUp) return { ...header, reply: { datalist: [] } };
    plan.value = readPlan(followUp);
    content.value = followUp.Vaim ?? '';
    note.value = followUp.VLoseReasonDesc ?? '';
    return header;
  },
});

const followUps = (quiet: CallOptions) => call('/Clue/GetFollowUpClueById', { vclueId }, quiet);
const listed = (quiet: CallOptions) => findIn(followUps(quiet), ({ datalist1 }) => datalist1?.map(toldPlan));
const stored = (quiet: CallOptions) =>
  findIn(followUps(quiet), ({ datalist1 }) => datalist1?.map(toldPlan).find(({ ID }) => ID === vfollowUpId));
function save() {
  const filled = planData(plan.value, content.value, note.value);
  // A new follow-up takes the newest stamp: confirming the lead has just changed the one that the list knew.
  const stamp = vdtstamp ? updDTstamp : lead.rows.value[0]?.updDTstamp;
  const data = { vClueId: vclueId, updDTstamp: stamp ?? '', ...filled };
  const sent = sentPlan(filled);
  return submit({
    checks: checkPlan(plan.value, content.value),
    post: (quiet) =>
      vdtstamp
        ? call('/Clue/UpdFollowUp', { vFollowUpId: vfollowUpId, vdstamp: vdtstamp, ...data }, quiet)
        : call('/Clue/AddFollowUp', { firstF, ...data }, quiet),
    proof: vdtstamp ? newStamp(stored, 'DTstamp', { ...sent, DTstamp: vdtstamp }) : newRow(listed, 'ID', sent),
    changed: () => fireOpener('reSearch', filterD),
    done() {
      // The lead's card above the form shows the new dates while the user reads the message.
      const [inviteDate = ''] = plan.value.vinviteDate.split(' ');
      lead.update(
        () => true,
        (known) => ({ ...known, inviteDate, planDate: plan.value.vplanDate }),
      );
      return '处理成功';
    },
    after: () => closeWindow(),
  });
}

interface ChoiceRowProps {
  of: ChoiceName;
  label: string;
  required?: boolean;
  locked?: boolean;
  entries: Choices<Entry>;
}
const ChoiceRow = ({ of, ...row }: ChoiceRowProps) => (
  <SelectRow
    {...row}
    chosen={plan.value[of]}
    onPick={(entry) => {
      plan.value = choose(plan.value, of, entry);
    }}
  />
);

/** The competitors' vehicles: brands, below them series, below them car types. */
const defeatCars = (vbranchid: 15 | 20 | 25, parent?: Entry | null) => async () => {
  const answer = await call('/Clue/GetDefeatCarType', { vbranchid, vparentid: parent?.code ?? '' });
  return answer.ok ? entriesOf(answer.reply.datalist, 'iD', 'vProdMixName') : undefined;
};

const WhyLost = () => (
  <>
    <ChoiceRow
      of="vspalostType"
      label="失败类型"
      required
      entries={fromDictionary('LOSETYPE', ({ code }) => code !== '00', 'box')}
    />
    <TextRow label="原因描述" maxLength={100} placeholder="请填写您的原因描述" value={note} />
    {isDefeat(plan.value) && (
      <ChoiceRow
        of="vspalostReason"
        label="战败原因"
        required
        entries={fromDictionary('LOSTREASON', undefined, 'box')}
      />
    )}
    {isOutdone(plan.value) && <Competitor />}
  </>
);

const Competitor = () => {
  const { vspafailureBrand: brand, vspafailureSerais: series } = plan.value;
  return (
    <>
      <ChoiceRow of="vspafailureBrand" label="战败品牌" required entries={defeatCars(15)} />
      <ChoiceRow of="vspafailureSerais" label="战败车系" locked={!brand} entries={defeatCars(20, brand)} />
      <ChoiceRow of="vspafailureCarType" label="战败车型" locked={!series} entries={defeatCars(25, series)} />
    </>
  );
};

const take = (change: Partial<Plan>) => {
  plan.value = { ...plan.value, ...change };
};
const Form = () => {
  const { vinviteDate, vplanDate, valignInfo } = plan.value;
  return (
    <Card>
      <DateRow label="邀约日期" chosen={dateOf(vinviteDate)} onPick={(date) => take({ vinviteDate: date })} />
      <ChoiceRow
        of="vinviteResult"
        label="邀约结果"
        required
        entries={fromDictionary('InviteStatus', undefined, 'box')}
      />
      <TextRow label="邀约内容" required maxLength={100} placeholder="请填写您的邀约内容" value={content} />
      <MultiSelectRow
        label="齐套内容"
        chosen={valignInfo}
        entries={fromDictionary('Align', undefined, 'box')}
        onPick={(entries) => take({ valignInfo: entries })}
      />
      <DateRow
        label="计划日期"
        locked={isFailed(plan.value)}
        chosen={dateOf(vplanDate)}
        onPick={(date) => take({ vplanDate: date })}
      />
      {isFailed(plan.value) && <WhyLost />}
    </Card>
  );
};

screen('zuv/views/clue/follow_up_edit', {
  settings: zuvSettings,
  initLoading: () => lead.restart(),
  view: () => {
    const [known] = lead.rows.value;
    return (
      <Page
        title="跟进"
        foot={
          <Button kind="main" disabled={!known} onTap={save}>
            提交
          </Button>
        }
      >
        {known ? (
          <>
            <Card>
              <LeadHead lead={known} />
              {/* @outside A longer remark is cut off. */}
              {known.clewRemarks1 && <Row label="线索备注">{known.clewRemarks1.slice(0, 100)}</Row>}
            </Card>
            <Form />
          </>
        ) : (
          <ListEnd of={lead} empty="没有找到这条跟进" />
        )}
      </Page>
    );
  },
});
