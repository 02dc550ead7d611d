import { organisations } from '../approver';

/** The organisation that decides, and its step: 0, an office audits; 1, the top of the sales organisation confirms. */
const own = organisations.findLast(({ ORGTYPE }) => ORGTYPE === 'A10');
export const norgid: string = own?.BUSSINESSID ?? '';
export const vflag = String(own?.PARENTID) === '0' ? 1 : 0;

export type NavType = '0' | '1';
export const tabNames = [
  { 0: '待审核', 1: '已审核' },
  { 0: '待确认', 1: '已确认' },
][vflag]!;
