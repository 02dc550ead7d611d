/** Vehicles in stock all over the country, and for how many months they last. */
import { promptShowOrHidden } from '../../../common/charts/switching';
import { asked, detailScreen, groups } from '../../all/detail';
import { Answered, question } from '../../question';
import { stockBars, stockCharts } from '../../stock';

const stock = question('/SalQuery/GetStockCJTableDataMonth');
/** Where a row has the counts of an owner's bands. */
const fields = { factory: ['NOTHERQTY', 'NOTHERQTY0'], bought: ['NOTHERQTY1', 'NOTHERQTY2', 'NOTHERQTY3'] };
const Blocks = stockBars({ data: () => stock.data.value, chart: stock.chart }, groups, (data, owner, at) => {
  const row = data?.[`stock_${owner === 'factory' ? 'cj' : 'md'}_${groups[at]!.key}`]?.[0];
  return { counts: row && fields[owner].map((field) => row[field]), total: row?.NQTY, ratio: row?.VCXB };
});
promptShowOrHidden(stockCharts);

detailScreen('bi/views/all/detail_all_stock', {
  title: '库存详情',
  query: () => stock.ask({ yDate: asked.peek().ym }),
  view: () => (
    <Answered of={stock}>
      <Blocks />
    </Answered>
  ),
});
