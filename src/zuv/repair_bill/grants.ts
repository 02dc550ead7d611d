import { call } from '../../common/requests';
import type { Entry } from '../../common/ui/entries';
import { findIn, newState } from '../../common/ui/submit';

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

/** Shows that somebody's application waits for its review. */
export const newApplication = (NPersonID: string, VBillType: string) =>
  newState(
    (quiet) =>
      findIn(
        call('/CRMRepair/GetAuthorityList', { vPersonName: '', vTel: '', VStatus: '01', vAppRole: '' }, quiet),
        ({ datalist }) => datalist?.find((one) => one.NPersonID === NPersonID)?.VBillType,
      ),
    '',
    [VBillType],
  );
