/** STD or AAK of one sales company: its product lines against their targets, and its trend. */
import { CompanyCuts, ringsOf } from '../../all/detail';
import { companyLineRing } from '../../all/sales';
import { salesScreen } from '../../all/sales_detail';
import type { CompanySales } from '../../all/services';
import { lines } from '../../measures';

salesScreen<CompanySales>('bi/views/all/detail_lc_aak', {
  scope: 'lc',
  path: '/SalQuery/GetLcAAKDetailData',
  trend: ({ AAKTrend, AAKLastTrend }) => [AAKTrend, AAKLastTrend],
  view(answer, subject) {
    const Lines = ringsOf(answer, lines, companyLineRing);
    return (trend) => <CompanyCuts subject={subject} trend={trend} lines={<Lines id="line" />} />;
  },
});
