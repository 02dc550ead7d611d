/** STD or AAK of one sales company: its product lines against their targets, and its trend. */
import { asked, CompanyCuts, ringsOf } from '../../all/detail';
import { companyLineRing } from '../../all/sales';
import { salesScreen } from '../../all/sales_detail';
import { lines } from '../../measures';
import { question } from '../../question';

const answer = question('/SalQuery/GetLcAAKDetailData');

salesScreen('bi/views/all/detail_lc_aak', {
  answer,
  ask: ({ vYm, period }) => answer.ask({ vYm, vQueryType: `lc${period}`, vCurDealer: asked.peek().company }),
  trend: ({ AAKTrend, AAKLastTrend }) => [AAKTrend, AAKLastTrend],
  view(subject) {
    const Lines = ringsOf(answer, lines, companyLineRing);
    return (trend) => <CompanyCuts subject={subject} trend={trend} lines={<Lines id="line" />} />;
  },
});
