/** The sales count STD of one product line, office by office. */
import { salesOffices } from '../../group/sales_offices';

salesOffices('bi/views/group/detail_STD_area', 'STD');
