import { documentDetail } from '../documents/document_detail';
import { stockTransfers } from '../documents/kinds';

documentDetail('zrx/views/stock_transfer_detail', stockTransfers);
