/** What lies behind the overview of a business office: a tab for each measure, all from one answer. */
import './detail.css';
import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { stockRatios } from '../../common/charts/numbers';
import { promptShowOrHidden } from '../../common/charts/switching';
import { screen } from '../../common/screen';
import { suiCalendar } from '../../common/ui/calendar';
import { Icon } from '../../common/ui/pieces';
import { biSettings } from '../bi_app_settings';
import { Board } from '../board';
import { type Measure, MeasureTabs, type Plan, planChoice, plans } from '../measures';
import { thisMonth, ymOf } from '../months';
import type { Picked } from '../pickers';
import { Answered, type Question } from '../question';
import { lineStockBlocks, type StockReply, stockCharts } from '../stock';
import { range } from '../trends';
import type { Measured } from './measured';
import { type Orders, orderBlocks } from './orders';
import { type Plans, planBlocks } from './plans';
import { type SalesFigures, salesBlocks } from './sales';
import type { DetailsQuestion } from './services';
import type { Shown } from './shown';

export type DetailEvents = Pick<Picked, 'setAmountType'>;

interface Figures {
  STD_Date: SalesFigures;
  AAK_Date: SalesFigures;
  ORD_Date: Orders;
  INV_Date: StockReply;
  PLA_Date: Plans;
}
interface Detail {
  opened: Partial<Shown>;
  title: string;
  answer: Question<Partial<Figures>>;
  /**
   * Asks for the figures. The caller adds where the office is, as regions and war zones have different fields for that.
   */
  ask: (about: DetailsQuestion) => unknown;
  openDealers: (shown: Pick<Shown, 'vDate' | 'vBusiOffceId' | 'vTab'> & { vplatype: Plan }) => unknown;
}

export function officeDetail(
  id: 'bi/views/area/detail_area' | 'bi/views/eight/detail_area',
  { opened, title, answer, ask, openDealers }: Detail,
) {
  const tab = signal<Measure>(opened.vTab ?? 'STD');
  const month = signal(opened.vDate || thisMonth());
  const plan = signal<Plan>('pc');

  function query() {
    range.value = 'week';
    return ask({ yDate: ymOf(month.peek()), vPlaType: plan.peek() });
  }
  // No tabs lie around this page, so its calendar needs no window of its own.
  async function pickMonth() {
    const chosen = await suiCalendar({ kind: 'month', title: '请选择月份', value: month.peek(), max: thisMonth() });
    if (!chosen) return;
    month.value = chosen;
    query();
  }
  const dealers = (
    <button
      type="button"
      class="more"
      onClick={() =>
        openDealers({
          vDate: month.peek(),
          vBusiOffceId: opened.vBusiOffceId ?? '',
          vTab: tab.peek(),
          vplatype: plan.peek(),
        })
      }
    >
      经销商
      <Icon icon={ChevronRight} small />
    </button>
  );

  /**
   * The part of the answer that a measure's blocks draw. The key is a function, since STD and AAK share their blocks:
   * which of the two is drawn depends on the chosen tab.
   */
  const part = <Key extends keyof Figures>(key: () => Key): Measured<Figures[Key]> => ({
    data: () => answer.data.value?.[key()],
    chart: (draw) =>
      answer.chart((data) => {
        const own = data[key()];
        return own && draw(own);
      }),
    dealers,
  });
  const sales = salesBlocks(
    part(() => (tab.value === 'STD' ? 'STD_Date' : 'AAK_Date')),
    () => tab.value,
  );
  const blocks: Record<Measure, () => ComponentChildren> = {
    STD: sales,
    AAK: sales,
    ORD: orderBlocks(part(() => 'ORD_Date')),
    INV: lineStockBlocks({
      of: part(() => 'INV_Date'),
      lists: {
        factory: 'stock_cjkc_z',
        bought: 'stock_mdkc_z',
        sales: 'stock_aak',
        ratioOf: stockRatios.regionDetail,
      },
      months: {
        厂家超期: ['stock_cjcq', 'NOTHERQTY0', 'QS'],
        买断超期: ['stock_mdcq', 'NOTHERQTY3', 'QS2'],
        厂家库存: ['stock_cjkc'],
        买断库存: ['stock_mdkc'],
      },
      note: dealers,
    }),
    PLA: planBlocks(
      part(() => 'PLA_Date'),
      () => plans[plan.value],
    ),
  };
  // The other measures' charts have the same ids as some of these.
  promptShowOrHidden(stockCharts);

  screen(id, {
    settings: biSettings,
    initLoading: query,
    on: {
      setAmountType({ amountType, selectType }) {
        // @outside A choice from a list that this page doesn't have changes nothing, but the figures are asked for
        // again.
        if (selectType === 'group_area') plan.value = amountType as Plan;
        query();
      },
    },
    view: () => {
      const Blocks = blocks[tab.value];
      return (
        <Board
          title={title}
          choices={[
            { name: '当前年月', value: month.value, onTap: pickMonth },
            ...(tab.value === 'PLA' ? [planChoice(plan.value)] : []),
          ]}
          top={
            <MeasureTabs
              active={tab.value}
              onChoose={(chosen) => {
                tab.value = chosen;
                document.scrollingElement?.scrollTo({ top: 0 });
                query();
              }}
            />
          }
        >
          <Answered of={answer}>{() => <Blocks />}</Answered>
        </Board>
      );
    },
  });
}
