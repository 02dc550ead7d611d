import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { ChartPanel, ChartRow } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { Facts } from '../../common/ui/pieces';
import { Block, Pair } from '../board';
import { Answered, question } from '../question';
import { homeBars, homeSales, homeStock } from './line_home';
import type { MeasureTab } from './selection';
import type { HomePath } from './services';

/** All figures of one product line. */
export const home = question<HomePath>('/SalQuery/GetHomeData');

const charts = {
  STD: home.chart((data) => homeSales(data, 'STD').chart),
  AAK: home.chart((data) => homeSales(data, 'AAK').chart),
  all_factory_echart: home.chart((data) => homeBars(data, 'all_factory_echart')),
  all_saled_echart: home.chart((data) => homeBars(data, 'all_saled_echart')),
  order_echart: home.chart((data) => homeBars(data, 'order_echart')),
  scheduling_echart: home.chart((data) => homeBars(data, 'scheduling_echart')),
  factory_stock_echart: home.chart((data) => homeStock(data, 'factory_stock_echart').chart),
  saled_stock_echart: home.chart((data) => homeStock(data, 'saled_stock_echart').chart),
  wg_stock_echart: home.chart((data) => homeStock(data, 'wg_stock_echart').chart),
  zt_stock_echart: home.chart((data) => homeStock(data, 'zt_stock_echart').chart),
};
/** Nothing is asked for a user without rights. The charts above would wait for ever, so he sees empty rings. */
const withoutRights = {
  STD: signal(homeSales(undefined, 'STD').chart),
  AAK: signal(homeSales(undefined, 'AAK').chart),
};
/** The last two are for dealers only. */
const stocks = ['factory_stock_echart', 'saled_stock_echart', 'wg_stock_echart', 'zt_stock_echart'] as const;
promptShowOrHidden(['STD', 'AAK', ...stocks]);

/** A failure is told once above all blocks. Each block then leaves out its figures, but still leads to its details. */
const Figures = ({ children }: { children: ComponentChildren }) => <>{home.failed.value === undefined && children}</>;

type Open = (tab: MeasureTab) => unknown;
/** Without `onOpen`, it is for a user without rights: he has nothing to open. */
export const SalesPair = ({ onOpen }: { onOpen?: Open }) => (
  <Pair>
    {(['STD', 'AAK'] as const).map((sales) => {
      const { day, figures } = homeSales(home.data.value, sales);
      const note = (
        <Figures>
          {day.name} <b>{day.value}</b>
        </Figures>
      );
      return (
        <Block key={sales} title={sales} onOpen={onOpen && (() => onOpen(sales))} note={note}>
          <Figures>
            <ChartPanel id={sales} label={sales} chart={onOpen ? charts[sales] : withoutRights[sales]} height={132} />
            <Facts of={figures} />
          </Figures>
        </Block>
      );
    })}
  </Pair>
);

interface HomeFiguresProps {
  onOpen: Open;
  /** Dealers also see what is at the conversion works, and on its way. */
  ofDealer: boolean;
}
export const HomeFigures = ({ onOpen, ofDealer }: HomeFiguresProps) => (
  <>
    <Answered of={home}>{null}</Answered>
    <SalesPair onOpen={onOpen} />
    <Figures>
      <Block title="总资源">
        <ChartPanel label="总体资源" chart={charts.all_factory_echart} height={150} />
        <ChartPanel label="厂家资源" chart={charts.all_saled_echart} height={150} />
      </Block>
    </Figures>
    <Pair>
      <Block title="订单" onOpen={() => onOpen('order')}>
        <Figures>
          <ChartPanel label="订单" chart={charts.order_echart} height={150} />
        </Figures>
      </Block>
      <Block title="排产" onOpen={() => onOpen('scheduling')}>
        <Figures>
          <ChartPanel label="排产" chart={charts.scheduling_echart} height={150} />
        </Figures>
      </Block>
    </Pair>
    <Block title="库存" onOpen={() => onOpen('stock')}>
      <Figures>
        {(ofDealer ? stocks : stocks.slice(0, 2)).map((key) => {
          const { name, figures } = homeStock(home.data.value, key);
          return <ChartRow key={key} id={key} label={`${name}库存`} chart={charts[key]} figures={figures} />;
        })}
      </Figures>
    </Block>
  </>
);
