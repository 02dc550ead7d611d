import { documentDetail } from '../documents/document_detail';
import { preOrders } from '../documents/kinds';

documentDetail('zrx/views/pre_order_detail', preOrders);
