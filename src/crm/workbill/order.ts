import { fire, openEMPWindow } from '../../common/windows';
import type { ComplaintBill } from './services';

/** What a list holds: orders to answer, in feedback, finished, all of them, or those behind a figure of the statistics. */
export type ListType = '01' | '02' | '03' | '00' | '04';

/** What is known of a work order before it has been read. */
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
  /** The complaint as the managers' list has it; an order from any other list comes without. */
  data?: ComplaintBill;
}
/** What the page of a work order is opened with. */
export interface OrderTabParams extends Order {
  orderBillNo?: string;
}
/** What the page hands on to each of its tabs. They call the order's number by another name. */
export interface OrderSide extends Order {
  vBillNo: string;
}

export const orderShell = 'crm/views/workbill/ordertab';
export const openOrder = (order: OrderTabParams) => openEMPWindow(orderShell, order);

/** Has the work orders counted again, so that the menu's badges are right. */
export const countOrders = () =>
  fire('crm/views/REZUInitPage', 'REZUGetFeedBackBillCount', { eventName: 'REZUGetFeedBackBillCount' });
