/** Scheduling or pre-orders of one sales company. */
import { asked } from '../../all/detail';
import { planScreen } from '../../all/plan_detail';
import { Pair } from '../../board';
import { lines } from '../../measures';
import { PlanLine, planLine, planLineYear } from '../../plans';
import { question } from '../../question';

const plans = question('/SalQuery/getLCSchedulingDateAndType');
const listOf = (key: string) => `scheduling_lc_vpx_${key.toLowerCase()}`;

planScreen('bi/views/all/detail_lc_scheduling', {
  plans,
  ask() {
    const { ym, plan, company } = asked.peek();
    return plans.ask({ yDate: ym, nCompanyType: company, vType: plan });
  },
  lists: {
    week: 'scheduling_lc_dayRangeFor7',
    month: 'scheduling_lc_dayRangeFor30',
    base: 'scheduling_lc_base',
    months: 'scheduling_lc_monthRange',
    year: 'scheduling_lc_yearcount',
  },
  lineLists: lines.map(({ key }) => listOf(key)),
  drawLine: planLine,
  lines: (Chart) => (
    <Pair>
      {lines.map(({ key, name }) => (
        <PlanLine key={key} name={name} year={planLineYear(plans.data.value?.[listOf(key)])}>
          <Chart name={listOf(key)} label={name} height={130} />
        </PlanLine>
      ))}
    </Pair>
  ),
});
