/** Orders of the whole country: how many, then each group's trend and product lines. */
import { changes } from '../../../common/charts/numbers';
import { asked, chartsOf, detailScreen, GroupCuts, group } from '../../all/detail';
import { orderLines, Tally } from '../../all/orders';
import { Block } from '../../board';
import { Answered, question } from '../../question';
import { dayPairs, figureIn, monthOf, monthTrend, range } from '../../trends';

const counts = question<'/SalQuery/GetOrderTableData' | '/SalQuery/GetOrderTableDataMonth'>(
  '/SalQuery/GetOrderTableData',
);
/** The year's trend has an answer of its own. */
const year = question('/SalQuery/GetYearRange');

async function query() {
  const { ym: yDate, span } = asked.peek();
  year.clear();
  if (span === '2') return counts.ask({ yDate }, { path: '/SalQuery/GetOrderTableDataMonth' });
  if (await counts.ask({ yDate })) await year.ask({ yDate });
}

const Chart = chartsOf({
  trend1: year.chart((data) => monthTrend(data[`order_${group()}`], monthOf, changes.nationalOrders)),
  lines1: year.chart((data) => orderLines(data[`order_vpx_${group()}`])),
  trend2: counts.chart((data) => dayPairs(data[`order_${range.value === 'week' ? '07' : '30'}_${group()}`])),
  lines2: counts.chart((data) => orderLines(data[`order_vpx_${group()}`], 'VNOCOUNTS')),
});

function Counts() {
  const inYear = asked.value.span === '1';
  const figuresOf = (name: string, key: string) => {
    const row = counts.data.value?.[`order_${key}`]?.[0];
    const { NQTY, NNOTQTY, TB } = row ?? {};
    // A year without any orders has no figures yet.
    return inYear && !figureIn(row, 'NQTY')
      ? { name, count: '', change: '' }
      : { name, count: NQTY, change: TB, open: inYear ? undefined : (NNOTQTY ?? '') };
  };
  const changeName = inYear ? '同比' : '月环比';
  return (
    <Block title={inYear ? '订单-年累计' : '订单-月累计'}>
      <Tally
        {...figuresOf('中重卡', 'zzk')}
        changeName={changeName}
        parts={[figuresOf('岚川', 'lc'), figuresOf('北屿', 'bx')]}
      />
      <Tally {...figuresOf('轻卡', 'qk')} changeName={changeName} />
    </Block>
  );
}

detailScreen('bi/views/all/detail_all_order', {
  title: '订单详情',
  query,
  view() {
    const { span } = asked.value;
    return (
      <Answered of={counts} onRetry={query}>
        <Counts />
        <GroupCuts
          subject="订单"
          trend={<Chart name={`trend${span}`} label="订单趋势" height={200} />}
          lines={<Chart name={`lines${span}`} label="订单品系" />}
        />
      </Answered>
    );
  },
});
