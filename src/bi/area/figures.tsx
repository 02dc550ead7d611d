import './home.css';
import { type Figure, missing, shown } from '../../common/charts/numbers';
import { ChartPanel, ChartRow } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { Facts } from '../../common/ui/pieces';
import { Block, Pair, type Span, Sum } from '../board';
import type { Measure, Sales } from '../measures';
import type { Question } from '../question';
import { figureOf, orderBars, planBars, resourceBar, resources, salesOf, salesRing, stockRow } from './overview';
import type { Overview } from './services';

/** An office's figures, since the first of the month or since January. */
export function overviewBlocks(figures: Question<Overview>, span: Span, open: (measure: Measure) => unknown) {
  const charts = {
    STD: figures.chart((data) => salesRing(data, 'STD', span)),
    AAK: figures.chart((data) => salesRing(data, 'AAK', span)),
    resources: figures.chart((data) => (missing(resources(data).all) ? undefined : resourceBar(data))),
    ORD: figures.chart(orderBars),
    PLA: figures.chart(planBars),
    厂家: figures.chart((data) => stockRow(data, '厂家').chart),
    买断: figures.chart((data) => stockRow(data, '买断').chart),
  };
  // The year and the month name their charts alike, so the call for either serves both.
  promptShowOrHidden(Object.keys(charts));

  const SalesBlock = ({ of }: { of: Sales }) => {
    const { done, target } = salesOf(figures.data.value, of, span);
    return (
      <Block
        title={of}
        onOpen={() => open(of)}
        note={span === '2' && <Today>{figureOf(figures.data.value, `${of}TODAY`)}</Today>}
      >
        <ChartPanel id={of} label={of} chart={charts[of]} height={132} />
        <Facts of={{ 累计: shown(done), 目标: shown(target) }} />
      </Block>
    );
  };
  const SalesBlocks = () => (
    <Pair>
      <SalesBlock of="STD" />
      <SalesBlock of="AAK" />
    </Pair>
  );
  const Year = () => (
    <>
      <SalesBlocks />
      <Pair>
        <Block title="订单" onOpen={() => open('ORD')}>
          <Sum name="订单年累计">{figureOf(figures.data.value, 'ORDDataList')}</Sum>
        </Block>
        <Block title="排产" onOpen={() => open('PLA')}>
          <Sum name="排产年累计">{figureOf(figures.data.value, 'PLADataList')}</Sum>
        </Block>
      </Pair>
    </>
  );
  const Month = () => {
    const { factory, all, share } = resources(figures.data.value);
    return (
      <>
        <SalesBlocks />
        <Block title="总资源">
          <ChartPanel id="resources" label="总资源" chart={charts.resources} height={52} />
          <dl class="shares">
            <Share name="厂家" percent={share}>
              {factory}
            </Share>
            <Share name="总体" percent={Number(all) > 0 ? 100 : 0}>
              {all}
            </Share>
          </dl>
        </Block>
        <Pair>
          <Block title="订单" onOpen={() => open('ORD')}>
            <ChartPanel id="ORD" label="订单" chart={charts.ORD} height={150} />
          </Block>
          <Block title="排产" onOpen={() => open('PLA')}>
            <ChartPanel id="PLA" label="排产" chart={charts.PLA} height={150} />
          </Block>
        </Pair>
        <Block title="库存" onOpen={() => open('INV')}>
          {(['厂家', '买断'] as const).map((of) => (
            <ChartRow
              key={of}
              id={of}
              label={`${of}库存`}
              chart={charts[of]}
              figures={stockRow(figures.data.value, of).figures}
            />
          ))}
        </Block>
      </>
    );
  };
  return span === '1' ? Year : Month;
}

const Today = ({ children }: { children: Figure }) => (
  <>
    当日 <b>{shown(children)}</b>
  </>
);
/** A part's share of the whole, drawn as a bar. @outside A missing figure has two dashes here. */
const Share = ({ name, percent, children }: { name: string; percent: number; children: Figure }) => (
  <div>
    <dt>{name}</dt>
    <dd>
      <i style={{ width: `${percent}%` }} />
      <b>{missing(children) ? '--' : children}</b>
    </dd>
  </div>
);
