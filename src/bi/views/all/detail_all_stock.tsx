/** Vehicles in stock all over the country, and for how many months they last. */
import { shown } from '../../../common/charts/numbers';
import { promptShowOrHidden } from '../../../common/charts/switching';
import { asked, detailScreen, groups } from '../../all/detail';
import { type Stock, stockBars, stockOf } from '../../all/stock';
import { Answered, question } from '../../question';

const stock = question<Stock>('/SalQuery/GetStockCJTableDataMonth');
const Blocks = stockOf(stock, 'all', groups, (data, kind, at) => {
  const row = data?.[`stock_${kind}_${groups[at]!.key}`]?.[0];
  return { row, figures: { 总库存: shown(row?.NQTY), 存销比: shown(row?.VCXB) } };
});
promptShowOrHidden(stockBars);

detailScreen('bi/views/all/detail_all_stock', {
  title: '库存详情',
  query() {
    return stock.ask({ yDate: asked.peek().ym });
  },
  view: () => (
    <Answered of={stock}>
      <Blocks />
    </Answered>
  ),
});
