/** The sales count AAK of one product line. */
import { salesScreen } from '../../group/sales_measure';

salesScreen('bi/views/group/detail_AAK');
