/** The scheduled vehicles, or the pre-orders, of a product line's key models. */
import { keyModels } from '../../group/key_models';

keyModels('bi/views/group/detail_scheduling_top', 'PLA');
