/** Reviews leads that a specialist has reported as lost. */
import { call } from '../../../common/requests';
import { auditScreen, datesOf, numbersOf, review, staffOf } from '../../clue/audit';
import { competitor } from '../../clue/lead_card';
import { noDate } from '../../clue/plan';

auditScreen('zuv/views/clue/audit_list_fail', {
  title: '失败审核',
  type: '04',
  transCode: 'DLRAPP-CUS-104',
  ...review('Fail', noDate),
  approve: (leads, quiet) => call('/ToExamine/updateList', numbersOf(leads), quiet),
  reject: (leads, quiet) => call('/ToExamine/rejectExamine', numbersOf(leads), quiet),
  facts: (lead) => ({
    ...datesOf(lead),
    '失败类型：': lead.failTypeName,
    '原因描述：': lead.VLoseReasonDesc,
    '战败原因：': lead.failReasonName,
    '战败竞品：': competitor(lead.fiFstName, lead.fiSecName, lead.fiTndName),
    ...staffOf(lead),
  }),
});
