import { computed } from '@preact/signals';
import { type Answer, type CallOptions, call } from '../../common/requests';
import { screen } from '../../common/screen';
import { Button } from '../../common/ui/pieces';
import { findIn, newState, submit } from '../../common/ui/submit';
import { zuvSettings } from '../zuv_app_settings';
import { changeString, joined, type LeadFilter } from './filter';
import { dateOf, LeadCard } from './lead_card';
import { type LeadListEvents, LeadPage, type LeadSource, leadList, refreshMenuTip } from './lead_list';
import type { AuditedLead, Lead, ReviewedLead } from './services';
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
  approve: (leads: readonly L[], quiet: CallOptions) => Promise<Answer<object>>;
  reject: Audit<L>['approve'];
  canTick: (lead: L, isAudited: boolean) => boolean;
  facts: (lead: L) => Record<string, string | undefined>;
  /** @outside After a decision the list returns to its first filter; otherwise it keeps the one that it has. */
  startsAgain?: boolean;
}

/** A screen to review what others have decided about leads: tick some, then agree or send them back. */
export function auditScreen<L extends Lead>(
  id: `zuv/views/clue/audit_list_${'dispatch' | 'fail' | 'invalid'}`,
  audit: Audit<L>,
) {
  const list = leadList(audit);
  /**
   * The list shows leads that have had their audit.
   * @outside All of them can't be ticked at once, though single ones may still take a tick.
   */
  const isAudited = computed(() => joined(list.shown.value.auditState) === '1');
  const ticks = makeTicks(list, (lead) => audit.canTick(lead, isAudited.value));

  function decide(word: '审核' | '驳回', decision: Audit<L>['approve']) {
    const leads = ticks.leads.value;
    const keys = leads.map(list.keyOf);
    const filter = list.shown.value;
    const waits = (lead: L) => keys.includes(list.keyOf(lead)) && audit.canTick(lead, false);
    return submit({
      of: `${word} ${keys}`,
      checks: [[!leads.length, `请选择所要${word}线索！`]],
      question: `是否确定${word}！`,
      post: (quiet) => decision(leads, quiet),
      // The list shows which leads still wait for their audit, but not how or by whom the others were decided: no state
      // in it proves this decision.
      proof: newState(
        (quiet) =>
          findIn(audit.fetch(filter, quiet), ({ datalist }) =>
            datalist?.filter(waits).length === keys.length ? 'waiting' : 'unknown',
          ),
        'waiting',
        [],
      ),
      changed(isDone) {
        // Else the decided leads would stay ticked where the service goes on listing them.
        if (isDone) ticks.clear();
        list.list.reread();
        refreshMenuTip(audit.transCode);
      },
      done: `${word}成功`,
      after: () => audit.startsAgain && list.startAgain(),
    });
  }

  screen(id, {
    settings: zuvSettings,
    initLoading: () => list.doQuery(),
    on: { reSearch: list.doQuery },
    view: () => (
      <LeadPage
        title={audit.title}
        of={list}
        row={(lead) => <LeadCard key={list.keyOf(lead)} lead={lead} facts={audit.facts(lead)} tick={ticks.of(lead)} />}
        foot={
          <>
            <TickAll of={ticks} locked={isAudited.value} />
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

/** When the lead came and was confirmed. Wide blanks make these names as long as the others. */
export const datesOf = ({ DIN, DAffirmSuccess }: AuditedLead) => ({
  '接\u2003\u2003收：': dateOf(DIN),
  '确\u2003\u2003认：': dateOf(DAffirmSuccess),
});

export const staffOf = ({ NInviteNAME, NManagerNAME }: ReviewedLead) => ({
  '电话营销专员：': NInviteNAME,
  '销售经理：': NManagerNAME,
});

/** How the review services want leads named. */
export const numbersOf = (leads: readonly Lead[]) => ({ clewArr: leads.map(({ VClew = '' }) => ({ clew: VClew })) });

/**
 * What the audits of given-up leads have in common.
 * @outside `since` is sent for a period without a beginning: a date for lost leads, nothing for invalid ones.
 */
export const review = (vSelectSing: 'Fail' | 'Invalid', since = '') => {
  const end = (day: string) => day && `${day} 23:59:59`;
  return {
    fetch: (filter: LeadFilter, options: CallOptions) =>
      call(
        '/ToExamine/GetTrackingList',
        {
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
        },
        options,
      ),
    key: 'VClew' as const,
    keeps: true,
    canTick: ({ CLoseS }: ReviewedLead) => CLoseS !== '1',
  };
};
