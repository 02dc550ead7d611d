/** The sales count STD of one product line. */
import { salesScreen } from '../../group/sales_measure';

salesScreen('bi/views/group/detail_STD');
