/** Reviews leads that a specialist has reported as invalid. */
import { call } from '../../../common/requests';
import { auditScreen, datesOf, numbersOf, review, staffOf } from '../../clue/audit';

auditScreen('zuv/views/clue/audit_list_invalid', {
  title: '无效审核',
  type: '05',
  transCode: 'DLRAPP-CUS-105',
  ...review('Invalid'),
  anySource: true,
  approve: (leads, quiet) => call('/ToExamine/updateInvalidList', numbersOf(leads), quiet),
  reject: (leads, quiet) => call('/ToExamine/rejectInvalidExamine', numbersOf(leads), quiet),
  facts: (lead) => ({
    ...datesOf(lead),
    '无效原因：': lead.VInvalidReason,
    '原因描述：': lead.VInvalidReasonDesc,
    ...staffOf(lead),
  }),
});
