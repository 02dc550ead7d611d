/** Orders of one sales company: how many, its product lines and its trend. */
import { changes } from '../../../common/charts/numbers';
import { asked, CompanyCuts, chartsOf, detailScreen } from '../../all/detail';
import { orderLines, Tally } from '../../all/orders';
import { Block } from '../../board';
import { Answered, question } from '../../question';
import { dayPairs, monthTrend, range } from '../../trends';

/** One answer has the orders of both the year and the month. */
const orders = question('/SalQuery/getLCOrder');

function query() {
  const { ym, company } = asked.peek();
  return orders.ask({ yDate: ym, nCompanyType: company });
}

const Chart = chartsOf({
  // These months come as they are to be shown, with their changes (`BL`) worked out by the service.
  trend1: orders.chart(({ order_lc_monthrange }) =>
    monthTrend(
      order_lc_monthrange,
      ({ THISMONTH = '' }) => THISMONTH,
      (_now, _before, { BL }) => BL,
    ),
  ),
  lines1: orders.chart(({ order_lc_yearvpx }) => orderLines(order_lc_yearvpx)),
  trend2: orders.chart((data) => dayPairs(data[`order_lc_dayRangeFor${range.value === 'week' ? '7' : '30'}`])),
  lines2: orders.chart(({ order_lc_monthvpx }) => orderLines(order_lc_monthvpx, 'LASTCOUNTS')),
});

/** There are dashes until the answer is there. After that, a missing count is 0. */
function Count() {
  const data = orders.data.value;
  if (asked.value.span === '1') {
    const { THISCOUNT, LASTCOUNT } = data?.order_lc_yeartitle?.[0] ?? {};
    const change = data && changes.companyYear(THISCOUNT, LASTCOUNT);
    return (
      <Block title="订单-年累计">
        <Tally name="订单年累计" count={data && (THISCOUNT ?? 0)} changeName="年累同比" change={change} />
      </Block>
    );
  }
  // @outside The count is only of orders whose vehicles are not delivered; the change is that of all orders.
  const { THISCOUNTS, NQTY, LASTCOUNT } = data?.order_lc_monthtitle?.[0] ?? {};
  const change = data && changes.companyMonth(NQTY, LASTCOUNT);
  return (
    <Block title="订单-月累计">
      <Tally name="未交车订单" count={data && (THISCOUNTS ?? 0)} changeName="月环比" change={change} />
    </Block>
  );
}

detailScreen('bi/views/all/detail_lc_order', {
  title: '订单详情',
  query,
  view() {
    const { span } = asked.value;
    return (
      <Answered of={orders}>
        <Count />
        <CompanyCuts
          subject="订单"
          trend={<Chart name={`trend${span}`} label="订单趋势" height={200} />}
          lines={<Chart name={`lines${span}`} label="订单品系" />}
        />
      </Answered>
    );
  },
});
