import { screen } from '../../common/screen';
import { Button } from '../../common/ui/pieces';
import { submit } from '../../common/ui/submit';
import { zuvSettings } from '../zuv_app_settings';
import { changeString, joined, type LeadFilter } from './filter';
import { dateOf, type Lead, LeadCard } from './lead_card';
import { sending } from './lead_form';
import { type LeadListEvents, LeadPage, type LeadSource, leadList, refreshMenuTip } from './lead_list';
import { makeTicks, TickAll } from './ticks';

declare module '../../common/windows' {
  interface Screens {
    'zuv/views/clue/audit_list_dispatch': { events: LeadListEvents };
    'zuv/views/clue/audit_list_fail': { events: LeadListEvents };
    'zuv/views/clue/audit_list_invalid': { events: LeadListEvents };
  }
}

interface Audit<L extends Lead> extends LeadSource<L> {
  title: string;
  /** The menu item that counts its leads. */
  transCode: string;
  approve: string;
  reject: string;
  /** How its service wants the leads named. */
  name: (leads: readonly L[]) => object;
  canTick: (lead: L, isDone: boolean) => boolean;
  facts: (lead: L) => Record<string, string | undefined>;
  /** After a decision the list begins anew; otherwise it keeps its filter. */
  startsAgain?: boolean;
}

/** Decisions about leads that somebody else looks at again: tick some, agree or send them back. */
export function auditScreen<L extends Lead>(
  id: `zuv/views/clue/audit_list_${'dispatch' | 'fail' | 'invalid'}`,
  audit: Audit<L>,
) {
  const list = leadList(audit);
  const ticks = makeTicks(list, (lead) => audit.canTick(lead, list.isDone.value));

  async function decide(word: '审核' | '驳回', url: string) {
    let failed = false;
    await submit({
      checks: [[!ticks.leads.value.length, `请选择所要${word}线索！`]],
      question: `是否确定${word}！`,
      post: sending(url, audit.name(ticks.leads.value), ({ ok }) => {
        failed = !ok;
      }),
      done: `${word}成功`,
      after() {
        ticks.clear();
        if (audit.startsAgain) list.startAgain();
        else list.doQuery();
        refreshMenuTip(audit.transCode);
      },
    });
    if (failed) list.doQuery();
  }

  screen(id, {
    settings: zuvSettings,
    initLoading: () => list.doQuery(),
    on: {
      reSearch(filter) {
        ticks.clear();
        list.doQuery(filter);
      },
    },
    view: () => (
      <LeadPage
        title={audit.title}
        of={list}
        row={(lead) => <LeadCard key={lead.VClew} lead={lead} facts={audit.facts(lead)} tick={ticks.of(lead)} />}
        foot={
          <>
            <TickAll of={ticks} locked={list.isDone.value} />
            <Button kind="danger" onTap={() => decide('驳回', audit.reject)}>
              驳回
            </Button>
            <Button kind="main" onTap={() => decide('审核', audit.approve)}>
              审核
            </Button>
          </>
        }
      />
    ),
  });
}

/** What all audits tell: when the lead came and was confirmed. */
export interface AuditedLead extends Lead {
  DIN: string;
  DAffirmSuccess: string;
}
export const datesOf = ({ DIN, DAffirmSuccess }: AuditedLead) => ({
  '接\u2003\u2003收：': dateOf(DIN),
  '确\u2003\u2003认：': dateOf(DAffirmSuccess),
});

/** A lead that was given up, as the review service tells of it. */
export interface ReviewedLead extends AuditedLead {
  NInviteNAME: string;
  NManagerNAME: string;
  /** "1": has had its audit. */
  CLoseS: string;
}
export const staffOf = ({ NInviteNAME, NManagerNAME }: ReviewedLead) => ({
  '电话营销专员：': NInviteNAME,
  '销售经理：': NManagerNAME,
});

/** What the audits of given-up leads have in common. `since` stands for a period without a beginning. */
export const review = (vSelectSing: 'Fail' | 'Invalid', since = '') => {
  const end = (day: string) => day && `${day} 23:59:59`;
  return {
    path: '/ToExamine/GetTrackingList',
    request: (filter: LeadFilter) => ({
      vSelectSing,
      reciveBegin: filter.dReceiveF || since,
      reciveEnd: end(filter.dReceiveT),
      cAudit: joined(filter.auditState),
      failReason: changeString(filter.failReason),
      NInviteID: changeString(filter.vtelemarketings),
      VFrom4: changeString(filter.vclueSrcs),
      sureBegin: filter.dconfirmF || since,
      sureEnd: end(filter.dconfirmT),
      ExamineBegin: filter.auidDateF || since,
      ExamineEnd: end(filter.auidDateT),
    }),
    keeps: true,
    name: (leads: readonly Lead[]) => ({ clewArr: leads.map(({ VClew }) => ({ clew: VClew })) }),
    canTick: ({ CLoseS }: ReviewedLead) => String(CLoseS) !== '1',
  };
};
