/** Reviews leads that a colleague wants to hand to dealers of another place. */
import { call } from '../../../common/requests';
import { auditScreen, datesOf } from '../../clue/audit';
import { asked, customerFields } from '../../clue/filter';
import type { TurnedOutLead } from '../../clue/services';

const audited = (leads: readonly TurnedOutLead[]) => ({
  auditClueId: leads.map(({ ID }) => ID).join(),
  auditUpdTimeStamp: leads.map(({ updDTstamp }) => updDTstamp).join(),
});

auditScreen<TurnedOutLead>('zuv/views/clue/audit_list_dispatch', {
  title: '二次审核',
  type: '06',
  key: 'ID',
  transCode: 'DLRAPP-CUS-106',
  fetch: (filter, options) =>
    call(
      '/Clue/GetAuditAgainClue',
      {
        ...asked(filter, 'auditState', 'dReceiveF', 'dReceiveT', 'dconfirmF', 'dconfirmT', 'auidDateF', 'auidDateT'),
        ...asked(filter, 'vtelemarketings', 'vclueSrcs'),
        // Once the user has filtered, the service gets these fields too. They are all empty, since the filter screen
        // has no rows for them here. Only the list's first filter has a filled `vdistribute`.
        ...(filter.vdistribute.length ? {} : asked(filter, 'vdistribute', ...customerFields)),
        targetProvince: filter.VNewDealer || filter.VNewRegion,
      },
      options,
    ),
  approve: (leads, quiet) => call('/Clue/AuditAgainClue', audited(leads), quiet),
  reject: (leads, quiet) => call('/Clue/RejectAgainClue', audited(leads), quiet),
  canTick: (_lead, isAudited) => !isAudited,
  startsAgain: true,
  facts: (lead) => ({
    ...datesOf(lead),
    '目标城市：': `${lead.VNewRegion ?? ''}${lead.VNewDealer ?? ''}`,
    '电话营销专员：': lead.inviteName,
    '销售经理：': lead.managerName,
  }),
});
