/** One business office of a region or a war zone, in one month: sales against their targets, orders, scheduling, stock. */
import './home.css';
import { batch, computed, signal } from '@preact/signals';
import { type Figure, missing, shown } from '../../common/charts/numbers';
import { ChartPanel, ChartRow } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { screen } from '../../common/screen';
import { Empty, Facts, Failed, Waiting } from '../../common/ui/pieces';
import { biSettings } from '../bi_app_settings';
import { Block, Board, Pair, type Span, SpanSwitch, Sum } from '../board';
import { ymOf } from '../months';
import { type Picked, pickOf } from '../pickers';
import { Answered, type Question, question } from '../question';
import type { Measure, Sales, Shown } from './measures';
import {
  figureOf,
  type Overview,
  orderBars,
  planBars,
  resourceBar,
  resources,
  salesOf,
  salesRing,
  stockRow,
} from './overview';

export type HomeEvents = Pick<Picked, 'setDate' | 'setDealer' | 'setAreaType'>;
export interface Office {
  ID: string;
  VLONGTEXT: string;
}
/** A region, or a sales company of a war zone. */
export interface Part {
  VDICTCHILD: string;
  VDICTCHILDNAME: string;
}

interface Offer {
  parts?: readonly Part[];
  offices: readonly Office[];
  /** Whoever has no rights can only leave. */
  locked?: boolean;
}
interface Home {
  title: () => string;
  month: string;
  /** Who else wants to know of another month. */
  onMonth?: (month: string) => void;
  /** What the offices are grouped by. */
  partName: string;
  /** Asks for the offices of a part; at the start for the parts too, and for the offices of the first one. */
  load: (part?: Part) => Promise<Offer | undefined>;
  /** The questions that `load` asks. */
  asks: readonly Question<any>[];
  /** Why there is nothing to see when no office is offered. */
  none: string;
  path: string;
  /** What the question for the figures says besides month, span and office. */
  fields: (part: Part) => object;
  openDetails: (shown: Shown, part: Part) => unknown;
}

export function officeHome(id: 'bi/views/area/home' | 'bi/views/eight/home', home: Home) {
  const figures = question<Overview>(home.path);
  const month = signal(home.month);
  const span = signal<Span>('2');
  const parts = signal<readonly Part[]>([]);
  const part = signal<Part | undefined>(undefined);
  const offices = signal<readonly Office[]>([]);
  const office = signal<Office | undefined>(undefined);
  /** Where the list of offices was left. */
  let areaOff = '0';
  const broken = computed(() => home.asks.find(({ failed }) => failed.value !== undefined)?.failed.value);
  const loaded = signal(false);
  const locked = signal(false);

  async function load(chosen?: Part) {
    // Nothing stands under a part that it doesn't belong to.
    batch(() => {
      figures.clear();
      part.value = chosen;
      offices.value = [];
      office.value = undefined;
      loaded.value = false;
    });
    const found = await home.load(chosen);
    if (!found) return;
    batch(() => {
      if (found.parts) {
        parts.value = found.parts;
        part.value = found.parts[0];
      }
      offices.value = found.offices;
      office.value = found.offices[0];
      loaded.value = true;
      locked.value = found.locked ?? false;
    });
    areaOff = '0';
    query();
  }
  const again = () => load(part.peek());
  function query() {
    const [chosen, of] = [part.peek(), office.peek()];
    if (!chosen || !of) return broken.peek() === undefined ? undefined : again();
    return figures.ask({
      vYm: ymOf(month.peek()),
      vQueryType: span.peek() === '1' ? 'year' : 'month',
      vOrgid: String(of.ID),
      ...home.fields(chosen),
    });
  }
  const change = <Value,>(changed: boolean, set: () => Value) => {
    if (!changed) return;
    set();
    query();
  };

  const open = (vTab: Measure) => {
    const [chosen, of] = [part.peek(), office.peek()];
    if (!chosen || !of) return;
    const shown = { vDate: month.peek(), vBusiOffce: of.VLONGTEXT, vBusiOffceId: String(of.ID), vTab };
    return home.openDetails(shown, chosen);
  };

  const charts = {
    STD: figures.chart((data) => salesRing(data, 'STD', span.value)),
    AAK: figures.chart((data) => salesRing(data, 'AAK', span.value)),
    resources: figures.chart((data) => (missing(resources(data).all) ? undefined : resourceBar(data))),
    ORD: figures.chart(orderBars),
    PLA: figures.chart(planBars),
    厂家: figures.chart((data) => stockRow(data, '厂家').chart),
    买断: figures.chart((data) => stockRow(data, '买断').chart),
  };
  promptShowOrHidden(Object.keys(charts));

  const SalesBlock = ({ of }: { of: Sales }) => {
    const { done, target } = salesOf(figures.data.value, of, span.value);
    return (
      <Block
        title={of}
        onOpen={() => open(of)}
        note={span.value === '2' && <Today>{figureOf(figures.data.value, `${of}TODAY`)}</Today>}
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
            <Share name="厂家" of={share}>
              {factory}
            </Share>
            <Share name="总体" of={Number(all) > 0 ? 100 : 0}>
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
  const Body = () => {
    if (broken.value !== undefined) return <Failed onRetry={again}>{broken.value}</Failed>;
    if (!office.value) return loaded.value ? <Empty>{home.none}</Empty> : <Waiting />;
    return <Answered of={figures}>{span.value === '1' ? <Year /> : <Month />}</Answered>;
  };

  screen(id, {
    settings: biSettings,
    initLoading: () => load(),
    on: {
      setDate: ({ curDate }) =>
        change(curDate !== month.peek(), () => {
          month.value = curDate;
          home.onMonth?.(curDate);
        }),
      setDealer({ dealer, dealerName }) {
        if (String(dealer) !== String(part.peek()?.VDICTCHILD))
          load({ VDICTCHILD: String(dealer), VDICTCHILDNAME: dealerName });
      },
      setAreaType: ({ area, areaName, dataOff }) =>
        change(String(area) !== String(office.peek()?.ID), () => {
          office.value = { ID: String(area), VLONGTEXT: areaName };
          areaOff = dataOff;
        }),
    },
    view() {
      const [chosen, of] = [part.value, office.value];
      return (
        <Board
          title={home.title()}
          choices={[
            {
              name: '当前年月',
              value: month.value,
              onTap: locked.value ? undefined : () => pickOf({ curDate: month.peek() }),
            },
            {
              name: home.partName,
              value: chosen?.VDICTCHILDNAME ?? '',
              onTap: chosen && (() => pickOf({ dealer: String(chosen.VDICTCHILD), dealerList: parts.peek() })),
            },
            {
              name: '商代处',
              value: of?.VLONGTEXT ?? '',
              onTap: of && (() => pickOf({ areaType: String(of.ID), areaTypeList: offices.peek(), areaOff })),
            },
          ]}
          right={
            !locked.value && (
              <SpanSwitch
                span={span}
                onChange={() => {
                  figures.clear();
                  query();
                }}
              />
            )
          }
        >
          <Body />
        </Board>
      );
    },
  });
}

const Today = ({ children }: { children: Figure }) => (
  <>
    当日 <b>{shown(children)}</b>
  </>
);
/** A part of the whole as a bar of its length. */
const Share = ({ name, of, children }: { name: string; of: number; children: Figure }) => (
  <div>
    <dt>{name}</dt>
    <dd>
      <i style={{ width: `${of}%` }} />
      <b>{missing(children) ? '--' : children}</b>
    </dd>
  </div>
);
