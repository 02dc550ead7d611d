import './measure.css';
import { signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { ChartPanel, type Range, RangeSwitch } from '../../common/charts/panel';
import type { ChartOption } from '../../common/charts/records';
import { promptShowOrHidden } from '../../common/charts/switching';
import { Block } from '../board';
import { plans } from '../measures';
import { today } from '../months';
import { Answered, type Question, question } from '../question';
import { LineLinks, lineScreen, selection } from './line_screen';
import { type MeasureTab, measureOf, measureQuery } from './selection';
import type { Blocks, DetailsPath } from './services';

type Tab = Exclude<MeasureTab, 'stock'>;
interface Measure {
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

/** One measure of one product line: the year, its last days and twelve months. */
export function measureScreen<T extends Tab>(
  id: `bi/views/group/detail_${T}`,
  { name, yearName = '年详情', year, days, months }: Measure,
) {
  const tab = id.split('detail_')[1] as T;
  const withPlan = tab === 'scheduling';
  const answer = question<DetailsPath>('/SalQuery/GetDETAILDataByQueryType');
  const range = signal<Range>('week');
  const Year = year(answer);
  const dayChart = answer.chart((data) => days(data, range.value, selection.peek().dateValue || today()));
  const monthChart = answer.chart(months);
  promptShowOrHidden(['year', 'days', 'months']);

  lineScreen(id, {
    title: name,
    query() {
      const now = selection.peek();
      const [path, data] = measureQuery(now, measureOf(now.content_select || tab), withPlan);
      return answer.ask(data, { path });
    },
    view() {
      const subject = withPlan ? plans[selection.value.pla_type_code || 'pc'] : name;
      return (
        <>
          <Block title={`${subject}-${yearName}`} note={<LineLinks models={`detail_${tab}_top`} />}>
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
        </>
      );
    },
  });
}
