import { signal } from '@preact/signals';
import { CalendarCheck } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { between, dayText } from '../../common/dates';
import type { Answer } from '../../common/requests';
import { clean } from '../../common/ui/clean';
import { DateRange, type DateRangeState, makeDateRange } from '../../common/ui/date_range';
import { FactRows, known } from '../../common/ui/fact_rows';
import { List, type Listed, wholeList } from '../../common/ui/list';
import { Card, Entry, Facts, LongRow, Page, SearchRow } from '../../common/ui/pieces';
import { Amount } from '../../common/ui/sums';
import { type Marks, StateTag } from '../review_state';
import { activityName } from './activities';
import type { PlanRow } from './services';

/** The last thirty days. A longer period is refused: at once when its end is picked, else at the search. */
const lastDays = () =>
  makeDateRange({ start: [dayText(-30), dayText()], pick: { only: 'end', most: 30 }, search: { most: 30 } });

interface Search {
  title: string;
  range?: DateRangeState;
  /** More to filter by. */
  filter?: () => ComponentChildren;
  /** Asks the service for what the user looks for. */
  fetch: (asked: { vBillNO: string; vBeginDate: string; vEndDate: string }) => Promise<Answer<Listed<PlanRow>>>;
  /** Clears the list before each search, so that a plan that was just decided is gone at once. */
  clears?: boolean;
  marks: Marks;
  open?: (plan: PlanRow) => unknown;
  /** What else can be done with a plan. */
  buttons?: (plan: PlanRow) => ComponentChildren;
}
/** Plans of a period, to look through by their number. */
export function makePlanSearch({ title, range = lastDays(), filter, fetch, clears, marks, open, buttons }: Search) {
  const order_number = signal('');
  const plans = wholeList<PlanRow>({
    fetch: () => fetch({ vBillNO: order_number.peek(), vBeginDate: range.begin.peek(), vEndDate: range.end.peek() }),
  });
  const query = () => (clears ? plans.restart() : plans.refresh());
  return {
    query,
    view: () => (
      <Page
        title={title}
        top={
          <>
            <DateRange of={range} />
            {filter?.()}
            <SearchRow
              value={order_number}
              clean={clean.code}
              placeholder="请输入计划编号"
              onSearch={() => range.fits() && query()}
              button="查询"
            />
          </>
        }
      >
        <List
          of={plans}
          icon={CalendarCheck}
          empty="没有符合条件的计划"
          row={(plan) => (
            <Entry
              key={plan.VBILLNO}
              title={activityName(plan) || plan.VBILLNO}
              tags={<StateTag code={plan.VSTATE} name={plan.VSTATENAME} marks={marks} />}
              onTap={open && (() => open(plan))}
            >
              <Facts
                of={known({
                  计划编号: plan.VBILLNO,
                  计划年月: plan.VPLANYM,
                  活动时间: between(plan.VPLANBEGINDATE, plan.VPLANENDDATE),
                  经销商: plan.VDEALERNAME,
                })}
              />
              {plan.VMEETADDR && <div class="facts">{plan.VMEETADDR}</div>}
              {buttons && <div class="entry-buttons">{buttons(plan)}</div>}
            </Entry>
          )}
        />
      </Page>
    ),
  };
}

interface FactsCardProps {
  title: string;
  of?: Record<string, ComponentChildren>;
  /** Long texts, shown below the other lines. */
  texts?: Record<string, string | undefined>;
  children?: ComponentChildren;
}
/** A part of a plan, line by line. */
export function FactsCard({ title, of = {}, texts = {}, children }: FactsCardProps) {
  const lines = known(of);
  const long = Object.entries(texts).filter(([, text]) => text);
  if (!Object.keys(lines).length && !long.length && !children) return null;
  return (
    <Card title={title}>
      <FactRows of={lines} />
      {long.map(([label, text]) => (
        <LongRow key={label} label={label}>
          {text}
        </LongRow>
      ))}
      {children}
    </Card>
  );
}
/** An amount, where there is one. */
export const amount = (sum?: string | number) => sum !== undefined && sum !== '' && <Amount>{sum}</Amount>;
