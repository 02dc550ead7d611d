import { type CallOptions, call } from '../../common/requests';
import { findIn } from '../../common/ui/submit_old';
import type { Entry } from '../../common/widgets/entries';

export const roles: Entry[] = [
  { code: 'FWGW', text: '服务顾问' },
  { code: 'XLG', text: '维修技师' },
];
export const states: Entry[] = [
  { code: '01', text: '待审核' },
  { code: '02', text: '审核通过' },
  { code: '03', text: '审核不通过' },
];
export const textOf = (entries: Entry[], code: string | undefined) =>
  entries.find((entry) => entry.code === code)?.text;

/** Whether somebody's application waits for its review: he can have one at a time. */
export const isWaiting = (person: string, type: string) => (quiet: CallOptions) =>
  findIn(
    call('/CRMRepair/GetAuthorityList', { vPersonName: '', vTel: '', VStatus: '01', vAppRole: '' }, quiet),
    ({ datalist }) => datalist?.some(({ NPersonID, VBillType }) => NPersonID === person && VBillType === type),
  );
