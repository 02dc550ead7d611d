import { fire, openEMPWindow } from '../../common/windows';

/** What a list holds: orders to answer, in feedback, finished, all of them, or those behind a figure of the statistics. */
export type ListType = '01' | '02' | '03' | '00' | '04';

/** A complaint as managers see it. */
export interface ComplaintBill {
  vBillNo: string;
  vBranchName: string;
  vJobTypeName: string;
  vQtyTypeName: string;
  nServiceHours: string | number;
  ID: string;
  EventID: string;
  ReferID: string;
  vCallCenterPsnName: string;
  vsServiceType: string;
  vDate: string;
  vCanHandOver: string;
  vCstmname: string;
  vCallTel: string;
  /** What its history is asked by. */
  orderID: string;
  nEventID: string;
}

/** What all sides of a work order are told of it. */
interface Order {
  orderType: ListType;
  orderID: string;
  orderEventID: string;
  orderReferID: string;
  orderPersonName: string;
  orderServiceType: string;
  orderServiceDate: string;
  orderOrgFlag: string;
  /** "1": it may be handed over to a department. */
  orderHandOver: string;
  cusName: string;
  cusTel: string;
  data?: ComplaintBill;
}
export interface OrderTabParams extends Order {
  orderBillNo: string;
}
export interface OrderSide extends Order {
  vBillNo: string;
}

export const orderShell = 'crm/views/workbill/ordertab';
export const openOrder = (order: OrderTabParams) => openEMPWindow(orderShell, order);

/** The menu's badges follow. */
export const countOrders = () =>
  fire('crm/views/REZUInitPage', 'REZUGetFeedBackBillCount', { eventName: 'REZUGetFeedBackBillCount' });
