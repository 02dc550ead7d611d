import type { Entry } from '../../common/widgets/entries';

/** A member of the dealer's staff, as the screens hand him on. */
export interface StaffMember {
  /** His code, name, phone, sex and login code; his number, and the id that the service knows him by. */
  vPerson: string;
  vPersonName: string;
  vTel: string;
  vSex: string;
  vLogin: string;
  NPerson: string;
  NPersonID: string;
}

/** An application for a role in the app, bound to one phone; or to take phone or role away again. */
export interface Grant {
  NPersonID: string;
  vPersonName: string;
  vTel: string;
  VAppRole: 'FWGW' | 'XLG';
  /** "01" a new grant, "02" the phone is unbound, "03" the right is cancelled. */
  VBillType: '01' | '02' | '03';
  VStatus: '01' | '02' | '03';
}

export const roles: Entry[] = [
  { code: 'FWGW', text: '服务顾问' },
  { code: 'XLG', text: '维修技师' },
];
export const states: Entry[] = [
  { code: '01', text: '待审核' },
  { code: '02', text: '审核通过' },
  { code: '03', text: '审核不通过' },
];
export const textOf = (entries: Entry[], code: string) => entries.find((entry) => entry.code === code)?.text;
