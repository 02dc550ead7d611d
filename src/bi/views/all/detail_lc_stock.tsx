/** One sales company's vehicles in stock: each product line now, or all of them month by month. */
import { signal } from '@preact/signals';
import { ChartPanel } from '../../../common/charts/panel';
import { promptShowOrHidden } from '../../../common/charts/switching';
import { asked, detailScreen } from '../../all/detail';
import { lineStock, overdueMonths, type Stock, stockBars, stockMonths, stockOf } from '../../all/stock';
import { Block } from '../../board';
import { lines } from '../../measures';
import { Answered, question } from '../../question';

const stock = question<Stock>('/SalQuery/getLCStock');
const view = signal<'details' | 'trends'>('details');

const Lines = stockOf(stock, 'lc', lines, lineStock);
const trends = [
  ['库存-厂家超期', stock.chart(({ stock_lc_cjcq }) => overdueMonths(stock_lc_cjcq, 'NOTHERQTY0'))],
  ['库存-买断超期', stock.chart(({ stock_lc_mdcq }) => overdueMonths(stock_lc_mdcq, 'NOTHERQTY3'))],
  ['库存-厂家库存', stock.chart(({ stock_lc_rangeCJ }) => stockMonths(stock_lc_rangeCJ))],
  ['库存-买断库存', stock.chart(({ stock_lc_rangeMD }) => stockMonths(stock_lc_rangeMD))],
] as const;
promptShowOrHidden([...stockBars, ...trends.map(([name]) => name)]);

const show = (next: 'details' | 'trends') => {
  view.value = next;
  scrollTo(0, 0);
};
const Turn = ({ to, children }: { to: 'details' | 'trends'; children: string }) => (
  <button type="button" class="tel" onClick={() => show(to)}>
    {children}
  </button>
);

detailScreen('bi/views/all/detail_lc_stock', {
  title: '库存详情',
  query() {
    const { ym, company } = asked.peek();
    show('details');
    return stock.ask({ yDate: ym, nCompanyType: company });
  },
  view: () => (
    <Answered of={stock}>
      {view.value === 'details' ? (
        <Lines note={<Turn to="trends">{'趋势>'}</Turn>} />
      ) : (
        trends.map(([title, chart], at) => (
          <Block key={title} title={title} note={at === 0 && <Turn to="details">{'明细>'}</Turn>}>
            <ChartPanel id={title} label={title} chart={chart} />
          </Block>
        ))
      )}
    </Answered>
  ),
});
