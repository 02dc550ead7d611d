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
