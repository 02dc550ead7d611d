/** The business offices' funds, invoices and vehicles for one month. */
import { fundsScreen } from '../../top100/funds';

fundsScreen('bi/views/top100/dynasty');
