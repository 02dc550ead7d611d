import { fire, openEMPWindow } from '../../common/windows';
import type { ComplaintBill } from './services';

/** What a list holds: orders to answer, in feedback, finished, all of them, or those behind a figure of the statistics. */
export type ListType = '01' | '02' | '03' | '00' | '04';

/** What all sides of a work order are told of it. */
interface Order {
  orderType: ListType;
  orderID?: string;
  orderEventID?: string;
  orderReferID?: string;
  orderPersonName?: string;
  orderServiceType?: string;
  orderServiceDate?: string;
  orderOrgFlag?: string;
  /** "1": it may be handed over to a department. */
  orderHandOver?: string;
  cusName?: string;
  cusTel?: string;
  data?: ComplaintBill;
}
export interface OrderTabParams extends Order {
  orderBillNo?: string;
}
export interface OrderSide extends Order {
  vBillNo: string;
}

export const orderShell = 'crm/views/workbill/ordertab';
export const openOrder = (order: OrderTabParams) => openEMPWindow(orderShell, order);

/** The menu's badges follow. */
export const countOrders = () =>
  fire('crm/views/REZUInitPage', 'REZUGetFeedBackBillCount', { eventName: 'REZUGetFeedBackBillCount' });
