/** The funds, invoices and vehicles of dealers or of business offices for one month. */
import { fundsScreen } from '../../top100/funds';

fundsScreen('bi/views/top100/financial_stats');
