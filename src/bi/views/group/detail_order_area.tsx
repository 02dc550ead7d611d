/** The orders of one product line, office by office. */
import { officeList } from '../../group/office_list';

officeList('bi/views/group/detail_order_area', {
  title: '商代处-订单详情',
  vQueryType: 'order',
  columns: () => [
    ['当日', 'NDAYQTY'],
    ['当月', 'NMONTHQTY'],
    ['环比', 'HB'],
    ['年累计', 'NYEARTHQTY'],
    ['同比', 'TB'],
    ['未交车', 'NNOTQTY'],
  ],
  orders: { HB: 'ORDERHTB', TB: 'ORDERHTB' },
});
