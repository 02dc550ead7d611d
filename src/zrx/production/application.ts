import { organisations } from '../approver';

/** The organisation for which the user decides. If he belongs to several of this type, the last one counts. */
const own = organisations.findLast(({ ORGTYPE }) => ORGTYPE === 'A10');
export const norgid = own?.BUSSINESSID ?? '';
/** The organisation's step. 0: an office audits; 1: the top of the sales organisation confirms. */
export const vflag = String(own?.PARENTID) === '0' ? 1 : 0;

/** The list's tabs. 0: applications that wait for the user's step; 1: those that have passed it. */
export type NavType = '0' | '1';
