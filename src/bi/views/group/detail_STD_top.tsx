/** The sales count STD of a product line's key models. */
import { keyModels } from '../../group/key_models';

keyModels('bi/views/group/detail_STD_top', 'STD');
