/** All work orders, however far they are. */
import { type OrderListEvents, orderListPage } from '../../workbill/order_list';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_all': { events: OrderListEvents };
  }
}

orderListPage('crm/views/workbill/orderlist_all', { title: '全部工单', type: '00', search: true });
