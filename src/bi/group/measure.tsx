import './measure.css';
import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { ChartPanel, type Range, RangeSwitch } from '../../common/charts/panel';
import type { ChartOption } from '../../common/charts/records';
import { promptShowOrHidden } from '../../common/charts/switching';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Icon, Page } from '../../common/ui/pieces';
import { openPage, paramsOf } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import { Block } from '../board';
import { queryDay } from '../months';
import { Answered, type Question, question } from '../question';
import { GetNewFormatDate } from './dates';
import { type Change, plans } from './line_tabs';
import { isMakerSide, type MeasureTab, measureOf, measureQuery, type Selection } from './selection';
import type { Blocks } from './trends';

interface Measure {
  tab: Exclude<MeasureTab, 'stock'>;
  /** Stands before the name of each block. */
  name: string;
  /** The first block's own name. */
  yearName?: string;
  /** Made once: what the year comes to. */
  year: (answer: Question<Blocks>) => () => ComponentChildren;
  /** The days up to this one, "yyyyMMdd". */
  days: (data: Blocks, range: Range, day: string) => readonly ChartOption[];
  months: (data: Blocks) => readonly ChartOption[];
}

/** One measure of one product line: the year, its days and twelve months. The tabs around it choose the month. */
export function measureScreen({ tab, name, yearName = '年详情', year, days, months }: Measure) {
  const id = `bi/views/group/detail_${tab}` as const;
  const withPlan = tab === 'scheduling';
  const given: Partial<Selection> = paramsOf(id).amountType ?? {};
  /** What is looked at; it goes along to the screens behind this one. */
  const selection = signal(given);
  const answer = question<Blocks>('/SalQuery/GetDETAILDataByQueryType');
  const range = signal<Range>('week');

  function look(change: Partial<Selection>) {
    selection.value = { ...selection.peek(), ...change, content_select: tab };
    const asked = {
      ...selection.peek(),
      dateValue: change.dateValue || GetNewFormatDate(),
      // Whoever opened the screen is still the one who asks.
      ZUV_ZOR_UserID: given.ZUV_ZOR_UserID,
    };
    const [path, data] = measureQuery(asked, measureOf(change.content_select || tab), withPlan);
    return answer.ask(data, { path });
  }
  const follow = (change: Change) => {
    const month = `${change.dateValue.slice(0, 4)}-${change.dateValue.slice(4, 6)}`;
    return look({ ...change, dateValue: queryDay(month) });
  };

  function openBehind(page: string) {
    const amountType = selection.peek();
    if (!phone.windows.list().includes(page)) return openPage(page, { amountType });
    phone.windows.show(page);
    phone.windows.fire(page, 'refreshPage', { amounmtType: amountType });
  }
  const behind = { 商代处: 'bi/views/group/area_tab', 重点车型: `${id}_top` };

  const Year = year(answer);
  const dayChart = answer.chart((data) => days(data, range.value, selection.peek().dateValue ?? ''));
  const monthChart = answer.chart(months);
  promptShowOrHidden(['year', 'days', 'months']);

  screen(id, {
    settings: biSettings,
    initLoading: () => look(given),
    on: {
      refreshPage: ({ amounmtType }) => amounmtType && look(amounmtType),
      setdate: follow,
      setAmountType: follow,
    },
    view() {
      const subject = withPlan ? plans[selection.value.pla_type_code || 'pc'] : name;
      return (
        <Page>
          <Block
            title={`${subject}-${yearName}`}
            note={Object.entries(behind)
              .slice(isMakerSide(given) ? 0 : 1)
              .map(([name, page]) => (
                <button key={name} type="button" class="behind" onClick={() => openBehind(page)}>
                  {name}
                  <Icon icon={ChevronRight} small />
                </button>
              ))}
          >
            <Answered of={answer}>
              <Year />
            </Answered>
          </Block>
          {answer.failed.value === undefined && (
            <>
              <Block title={`${subject}-日趋势`} note={<RangeSwitch range={range} />}>
                <ChartPanel id="days" label={`${subject}-日趋势`} chart={dayChart} />
              </Block>
              <Block title={`${subject}-月趋势`}>
                <ChartPanel id="months" label={`${subject}-月趋势`} chart={monthChart} height={200} />
              </Block>
            </>
          )}
        </Page>
      );
    },
  });
}
