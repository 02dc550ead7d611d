/** What the offices expect to sell in a month, as AAK counts it. */
import { estimateScreen } from '../../more/estimates';

estimateScreen('bi/views/more/sales_estimate_AAK');
