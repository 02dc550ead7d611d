/** What the offices expect to sell in a month, as AAK counts it. */
import { estimateScreen } from '../../more/estimates';

estimateScreen('AAK');
