import type { ComponentChildren } from 'preact';
import { ChartPanel } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { phone } from '../../common/phone';
import type { Sales } from '../measures';
import { Answered, type Question } from '../question';
import { range } from '../trends';
import { asked, type DetailId, detailScreen } from './detail';
import { salesDays, salesMonths } from './sales';
import type { Period, Sold } from './services';

/** Of days or of months. */
type Trend = readonly Sold[] | undefined;
interface SalesScreen<Data> {
  answer: Question<Data>;
  /** Asks for the figures of a period. Each service wants another word in front of the period's name. */
  ask: (about: { vYm: string; period: Period }) => unknown;
  /** The period asked for, and the one before it. */
  trend: (data: Data) => readonly [now: Trend, before: Trend];
  /** The page around the trend's chart; made once. */
  view: (subject: Sales) => (trend: ComponentChildren) => ComponentChildren;
}
/** The same page shows STD and AAK, in windows of their own. */
export function salesScreen<Data>(id: DetailId, { answer, ask, trend, view }: SalesScreen<Data>) {
  const subject = phone.windows.id.endsWith('_std') ? 'STD' : 'AAK';
  const inside = view(subject);
  const chart = answer.chart((data) => {
    const [now, before] = trend(data);
    return asked.value.span === '1' ? salesMonths(now, before) : salesDays(range.value, now, before);
  });
  // The trend, and a ring for each of the four groups and the four product lines.
  promptShowOrHidden(['trend', ...[0, 1, 2, 3].flatMap((at) => [`group${at}`, `line${at}`])]);

  detailScreen(id, {
    title: `${subject}详情`,
    query() {
      const { ym, span } = asked.peek();
      return ask({ vYm: ym, period: `${span === '1' ? 'Year' : 'Month'}${subject}` });
    },
    view: () => (
      <Answered of={answer}>
        {inside(<ChartPanel id="trend" label={`${subject}趋势`} chart={chart} height={200} />)}
      </Answered>
    ),
  });
}
