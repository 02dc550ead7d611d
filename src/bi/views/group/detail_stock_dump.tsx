/** The stock of dump or special-purpose trucks, with those at the conversion works. */
import { stockDetail } from '../../group/stock_detail';

stockDetail('dump', '库存-自卸专用');
