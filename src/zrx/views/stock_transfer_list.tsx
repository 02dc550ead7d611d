import { documentList } from '../documents/document_list';
import { stockTransfers } from '../documents/kinds';

documentList('zrx/views/stock_transfer_list', stockTransfers);
