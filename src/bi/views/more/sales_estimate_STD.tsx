/** What the offices expect to sell in a month, as STD counts it. */
import { estimateScreen } from '../../more/estimates';

estimateScreen('STD');
