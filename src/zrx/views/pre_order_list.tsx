import { documentList } from '../documents/document_list';
import { preOrders } from '../documents/kinds';

documentList('zrx/views/pre_order_list', preOrders);
