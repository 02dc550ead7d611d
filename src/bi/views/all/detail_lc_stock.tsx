/** One sales company's vehicles in stock: each product line now, or all of them month by month. */
import { signal } from '@preact/signals';
import { stockRatios } from '../../../common/charts/numbers';
import { promptShowOrHidden } from '../../../common/charts/switching';
import { asked, detailScreen } from '../../all/detail';
import { Answered, question } from '../../question';
import { lineStockBlocks, type StockView, stockCharts } from '../../stock';

const stock = question('/SalQuery/getLCStock');
const view = signal<StockView>('lines');
const Blocks = lineStockBlocks({
  of: { data: () => stock.data.value, chart: stock.chart },
  lists: {
    factory: 'stock_lc_cjkc',
    bought: 'stock_lc_mdkc',
    sales: 'stock_lc_aak',
    ratioOf: stockRatios.companyDetail,
    none: '0',
  },
  months: {
    厂家超期: ['stock_lc_cjcq', 'NOTHERQTY0', 'QS'],
    买断超期: ['stock_lc_mdcq', 'NOTHERQTY3', 'QS'],
    厂家库存: ['stock_lc_rangeCJ'],
    买断库存: ['stock_lc_rangeMD'],
  },
  view,
});
promptShowOrHidden(stockCharts);

detailScreen('bi/views/all/detail_lc_stock', {
  title: '库存详情',
  query() {
    const { ym, company } = asked.peek();
    view.value = 'lines';
    document.scrollingElement?.scrollTo({ top: 0 });
    return stock.ask({ yDate: ym, nCompanyType: company });
  },
  view: () => (
    <Answered of={stock}>
      <Blocks />
    </Answered>
  ),
});
