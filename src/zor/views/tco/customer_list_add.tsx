/** The cost records of the customers, to maintain. */
import { customersScreen, type ListEvents } from '../../tco/customers';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tco/customer_list_add': { events: ListEvents };
  }
}

customersScreen('zor/views/tco/customer_list_add');
