/** Customers' calls that wait for an answer from the service side. */
import { type OrderListEvents, orderListPage } from '../../workbill/order_list';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_01': { events: OrderListEvents };
  }
}

orderListPage('crm/views/workbill/orderlist_01', { title: '待反馈', type: '01' });
