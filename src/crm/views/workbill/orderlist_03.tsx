/** Work orders that have been settled. */
import { type OrderListEvents, orderListPage } from '../../workbill/order_list';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_03': { events: OrderListEvents };
  }
}

orderListPage('crm/views/workbill/orderlist_03', { title: '已完结', type: '03', search: true });
