/** The cost records of the customers, to read. */
import { customersScreen, type ListEvents } from '../../tco/customers';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tco/customer_list': { events: ListEvents };
  }
}

customersScreen('zor/views/tco/customer_list');
