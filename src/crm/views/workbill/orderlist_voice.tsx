/** The work orders behind one figure of the customer-voice statistics. */
import { paramsOf } from '../../../common/windows';
import { type OrderListEvents, orderListPage, type VoiceFigure } from '../../workbill/order_list';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_voice': { params: VoiceFigure; events: OrderListEvents };
  }
}

orderListPage('crm/views/workbill/orderlist_voice', {
  title: '工单列表',
  type: '04',
  figure: paramsOf('crm/views/workbill/orderlist_voice'),
});
