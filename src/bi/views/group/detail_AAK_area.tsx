/** The sales count AAK of one product line, office by office. */
import { salesOffices } from '../../group/sales_offices';

salesOffices('bi/views/group/detail_AAK_area', 'AAK');
