/** Leads that a specialist has called none: was it so? */
import { auditScreen, datesOf, type ReviewedLead, review, staffOf } from '../../clue/audit';

interface InvalidLead extends ReviewedLead {
  VInvalidReason: string;
  VInvalidReasonDesc: string;
}

auditScreen<InvalidLead>('zuv/views/clue/audit_list_invalid', {
  title: '无效审核',
  type: '05',
  transCode: 'DLRAPP-CUS-105',
  ...review('Invalid'),
  anySource: true,
  approve: '/ToExamine/updateInvalidList',
  reject: '/ToExamine/rejectInvalidExamine',
  facts: (lead) => ({
    ...datesOf(lead),
    '无效原因：': lead.VInvalidReason,
    '原因描述：': lead.VInvalidReasonDesc,
    ...staffOf(lead),
  }),
});
