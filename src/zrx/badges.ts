import { approver } from './approver';

/** The question how many documents wait behind each of the module's menu items. */
export const menuTips = [
  '/ZRXService/GetMenuTipByTransCode',
  { V_OPERATORID: approver?.userid, V_COMPANYID: approver?.companyid, vTransCode: '' },
] as const;
