/** The stock of tractors or cargo trucks. */
import { stockDetail } from '../../group/stock_detail';

stockDetail('bi/views/group/detail_stock_tow', { title: '库存' });
