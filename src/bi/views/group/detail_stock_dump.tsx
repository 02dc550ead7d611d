/** The stock of dump or special-purpose trucks, with those at the conversion works. */
import { stockDetail } from '../../group/stock_detail';

stockDetail('bi/views/group/detail_stock_dump', { title: '库存-自卸专用', refit: true });
