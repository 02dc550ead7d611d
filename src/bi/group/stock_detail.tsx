import './stock_detail.css';
import { ChartRow } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { Block } from '../board';
import { Answered, question } from '../question';
import { LineLinks, lineScreen, selection } from './line_screen';
import type { LineScreenId } from './line_tabs';
import { measureOf, measureQuery } from './selection';
import type { DetailsPath } from './services';
import { type StockKind, stockChart, stockOf } from './stock';

const answer = question<DetailsPath>('/SalQuery/GetDETAILDataByQueryType');
const charts = {
  factory: answer.chart((data) => stockChart(data, 'factory')),
  refit: answer.chart((data) => stockChart(data, 'refit')),
  bought: answer.chart((data) => stockChart(data, 'bought')),
  total: answer.chart((data) => stockChart(data, 'total')),
};
promptShowOrHidden(Object.keys(charts));

function query() {
  const now = selection.peek();
  const [path, data] = measureQuery(now, measureOf(now.content_select, 'INV'));
  return answer.ask(data, { path });
}
const Bar = ({ of, label }: { of: StockKind; label: string }) => (
  <ChartRow id={of} label={label} chart={charts[of]} figures={stockOf(answer.data.value, of).figures} />
);

interface StockDetail {
  title: string;
  /** These lines go through conversion works. */
  refit?: boolean;
}
/** Where a product line's unsold vehicles are. */
export const stockDetail = (id: LineScreenId, { title, refit }: StockDetail) =>
  lineScreen(id, {
    title,
    query,
    view: () => (
      <>
        <Block title="库存-厂家库存" note={<LineLinks models="detail_stock_top" />}>
          <Answered of={answer}>
            <Bar of="factory" label="厂家库存" />
            {refit && (
              <>
                <h3 class="stock-part">委改库</h3>
                <Bar of="refit" label="委改库" />
              </>
            )}
          </Answered>
        </Block>
        {answer.failed.value === undefined && (
          <>
            <Block title="库存-买断库存">
              <Bar of="bought" label="买断库存" />
            </Block>
            <Block title="库存-合计库存">
              <Bar of="total" label="合计库存" />
            </Block>
          </>
        )}
      </>
    ),
  });
