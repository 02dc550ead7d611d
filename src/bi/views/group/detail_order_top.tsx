/** The orders of a product line's key models. */
import { keyModels } from '../../group/key_models';

keyModels('bi/views/group/detail_order_top', 'ORD');
