/** Scheduling or pre-orders of the whole country. */
import { asked } from '../../all/detail';
import { planScreen } from '../../all/plan_detail';
import { Block, Pair, Sum } from '../../board';
import { nextTo } from '../../plans';
import { question } from '../../question';
import { figureIn } from '../../trends';

const plans = question('/SalQuery/GetSchedulingDateAndType');
/** The groups, by the `TITLE` of their rows, in the order of this page. */
const groupNames = { zzk: '中重卡', lc: '岚川', bx: '北屿', qk: '轻卡' };

planScreen('bi/views/all/detail_all_scheduling', {
  plans,
  ask() {
    const { ym, plan } = asked.peek();
    return plans.ask({ yDate: ym, vType: plan });
  },
  lists: {
    week: 'scheduling_dayRangeFor7',
    month: 'scheduling_dayRangeFor30',
    base: 'scheduling_base',
    months: 'scheduling_monthRange',
    year: 'scheduling_yearCount',
  },
  top: (subject) => (
    <Block title={subject === '排产' ? '排产-当日排产' : '预订单-当日确认'}>
      <Pair>
        {Object.entries(groupNames).map(([key, name]) => {
          // If the service sends several rows for a group, the last one counts.
          const row = plans.data.value?.scheduling_titleCount?.findLast(({ TITLE }) => TITLE === key);
          return (
            <Sum key={key} name={name}>
              {figureIn(row, 'COUNTS') ?? '--'}
            </Sum>
          );
        })}
      </Pair>
    </Block>
  ),
  lineLists: ['scheduling_vpx'],
  drawLine: (rows) => nextTo(rows, 'VPX', 'VCOUNTS'),
  lines: (Chart) => <Chart name="scheduling_vpx" label="品系" />,
});
