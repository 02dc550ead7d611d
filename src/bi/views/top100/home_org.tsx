/** What the business offices have sold this month and this year, and how much of their targets that is. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { biSettings } from '../../bi_app_settings';
import type { TabParams } from '../../months';
import type { Picked } from '../../pickers';
import { MonthTable, monthTable, officeSales, officeSearch } from '../../top100/table';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/top100/home_org': { params: TabParams; events: Pick<Picked, 'setDate'> };
  }
}

const table = monthTable({
  ask: (page, vsearchetext, order) => call('/SalQuery/GetTopData', { ...page, vrequire: '', vsearchetext, ...order }),
  size: 50,
  kinds: {
    2: {
      name: '商代处',
      search: officeSearch,
      columns: [{ head: '商代处', cell: 'VORGTEXT', width: 108 }, ...officeSales],
    },
  },
});

screen('bi/views/top100/home_org', {
  settings: biSettings,
  initLoading: () => table.query(),
  on: { setDate: table.setDate },
  view: () => <MonthTable of={table} />,
});
