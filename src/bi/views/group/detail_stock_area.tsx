/** The stock of one product line, office by office. */
import { officeList } from '../../group/office_list';
import { isConverted } from '../../group/selection';

const usual = ['CJKC', 'NOTHERQTY0', 'CJCXB', 'MDKC', 'MDCXB'] as const;
const withRefit = ['CJKC', 'NOTHERQTY0', 'TOTALKC', 'CJCXB', 'NREFQTY', 'NREFQTY0', 'MDKC', 'MDCXB'] as const;
const heads = {
  CJKC: '厂家库存',
  NOTHERQTY0: '超期库存',
  TOTALKC: '总库存',
  CJCXB: '存销比',
  NREFQTY: '已委改完成',
  NREFQTY0: '未委改完成',
  MDKC: '买断库存',
  MDCXB: '存销比',
};

officeList('bi/views/group/detail_stock_area', {
  title: '商代处-库存详情',
  vQueryType: 'stock',
  columns: (line) => (isConverted(line) ? withRefit : usual).map((field) => [heads[field], field]),
  orders: { CJCXB: 'ORDERCXB', MDCXB: 'ORDERCXB' },
});
