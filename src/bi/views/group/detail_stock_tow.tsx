/** The stock of tractors or cargo trucks. */
import { stockDetail } from '../../group/stock_detail';

stockDetail('tow', '库存');
