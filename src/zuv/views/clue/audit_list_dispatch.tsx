/** Leads that are to go to dealers of another place: shall they? */
import { type AuditedLead, auditScreen, datesOf } from '../../clue/audit';
import { asked } from '../../clue/filter';

interface TurnedOutLead extends AuditedLead {
  VNewRegion: string;
  VNewDealer: string;
  inviteName: string;
  managerName: string;
}

auditScreen<TurnedOutLead>('zuv/views/clue/audit_list_dispatch', {
  title: '二次审核',
  type: '06',
  transCode: 'DLRAPP-CUS-106',
  path: '/Clue/GetAuditAgainClue',
  request: (filter) => ({
    ...asked(filter, 'auditState', 'dReceiveF', 'dReceiveT', 'dconfirmF', 'dconfirmT', 'auidDateF', 'auidDateT'),
    ...asked(filter, 'vtelemarketings', 'vclueSrcs'),
    targetProvince: filter.VNewDealer || filter.VNewRegion,
  }),
  approve: '/Clue/AuditAgainClue',
  reject: '/Clue/RejectAgainClue',
  name: (leads) => ({
    auditClueId: leads.map(({ ID }) => ID).join(),
    auditUpdTimeStamp: leads.map(({ updDTstamp }) => updDTstamp).join(),
  }),
  canTick: (_lead, isDone) => !isDone,
  startsAgain: true,
  facts: (lead) => ({
    ...datesOf(lead),
    '目标城市：': `${lead.VNewRegion ?? ''}${lead.VNewDealer ?? ''}`,
    '电话营销专员：': lead.inviteName,
    '销售经理：': lead.managerName,
  }),
});
