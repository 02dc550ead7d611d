/** Work orders that have a first answer, but are not settled yet. */
import { type OrderListEvents, orderListPage } from '../../workbill/order_list';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_02': { events: OrderListEvents };
  }
}

orderListPage('crm/views/workbill/orderlist_02', { title: '反馈中', type: '02' });
