/** What the offices expect to sell in a month, as STD counts it. */
import { estimateScreen } from '../../more/estimates';

estimateScreen('bi/views/more/sales_estimate_STD');
