/** The stock of one product line, office by office. */
import { officeList } from '../../group/office_list';
import { isConverted } from '../../group/selection';

const columns = [
  ['厂家库存', 'CJKC'],
  ['超期库存', 'NOTHERQTY0'],
  ['总库存', 'TOTALKC'],
  ['存销比', 'CJCXB'],
  ['已委改完成', 'NREFQTY'],
  ['未委改完成', 'NREFQTY0'],
  ['买断库存', 'MDKC'],
  ['存销比', 'MDCXB'],
] as const;
/** Only the lines that are converted have these columns. */
const ofConverted = ['TOTALKC', 'NREFQTY', 'NREFQTY0'];

officeList('bi/views/group/detail_stock_area', {
  title: '商代处-库存详情',
  vQueryType: 'stock',
  columns: (line) => columns.filter(([, field]) => isConverted(line) || !ofConverted.includes(field)),
  orders: { CJCXB: 'ORDERCXB', MDCXB: 'ORDERCXB' },
});
