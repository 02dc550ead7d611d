import { organisations } from '../approver';

/** What a dealer wants built. */
export interface Application {
  ID: string;
  VFINISHSTATE: string | number;
  /** By when. */
  DNEED?: string | null;
  [field: string]: any;
}

/** The organisation that decides, and its step: 0, an office audits; 1, the top of the sales organisation confirms. */
const own = organisations.findLast(({ ORGTYPE }) => ORGTYPE === 'A10');
export const norgid: string = own?.BUSSINESSID ?? '';
export const vflag = String(own?.PARENTID) === '0' ? 1 : 0;

export type NavType = '0' | '1';
export const tabNames = [
  { 0: '待审核', 1: '已审核' },
  { 0: '待确认', 1: '已确认' },
][vflag]!;

export const stateTexts: Record<string, string> = { 10: '提交', 20: '区域审核', 30: '确认', 40: '驳回' };
