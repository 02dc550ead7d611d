import './stock_detail.css';
import { ChartRow } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { Block } from '../board';
import { Answered } from '../question';
import { answer, LineLinks, lineScreen } from './line_screen';
import type { LineScreenId } from './line_tabs';
import { type StockKind, stockChart, stockOf } from './stock';

const charts = {
  factory: answer.chart((data) => stockChart(data, 'factory')),
  refit: answer.chart((data) => stockChart(data, 'refit')),
  bought: answer.chart((data) => stockChart(data, 'bought')),
  total: answer.chart((data) => stockChart(data, 'total')),
};
promptShowOrHidden(Object.keys(charts));

const Bar = ({ of, label }: { of: StockKind; label: string }) => (
  <ChartRow id={of} label={label} chart={charts[of]} figures={stockOf(answer.data.value, of).figures} />
);

interface StockDetail {
  title: string;
  /** The line goes through conversion works, so their stock is shown too. */
  refit?: boolean;
}
/** Where a product line's unsold vehicles are. */
export const stockDetail = (id: LineScreenId, { title, refit }: StockDetail) =>
  lineScreen(id, {
    title,
    measure: 'INV',
    view: () => (
      <>
        <Block title="库存-厂家库存" note={<LineLinks measure="INV" />}>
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
