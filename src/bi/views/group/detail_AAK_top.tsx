/** The sales count AAK of a product line's key models. */
import { keyModels } from '../../group/key_models';

keyModels('bi/views/group/detail_AAK_top', 'AAK');
