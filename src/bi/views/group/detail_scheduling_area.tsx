/** What is scheduled of one product line, and what there is to deliver from, office by office. */
import { officeList } from '../../group/office_list';

officeList('bi/views/group/detail_scheduling_area', {
  title: '商代处-排产详情',
  vQueryType: 'scheduling',
  columns: () => [
    ['本月', 'NMONTHQTY'],
    ['次月', 'NLASTMONTHQTY'],
    ['期初厂家库存', 'NQTY0'],
    ['厂家资源', 'NQTY1'],
    ['期初买断库存', 'NQTY2'],
    ['总资源', 'NQTY3'],
  ],
});
