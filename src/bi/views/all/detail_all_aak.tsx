/** STD or AAK of the whole country: groups against their targets, then each group's trend and product lines. */
import { shown } from '../../../common/charts/numbers';
import { asked, GroupCuts, group, groups, ringsOf } from '../../all/detail';
import { groupLineRing, groupRing, groupTrend, heavierLight } from '../../all/sales';
import { salesScreen } from '../../all/sales_detail';
import type { NationSales } from '../../all/services';
import { Block } from '../../board';
import { lines } from '../../measures';

salesScreen<NationSales>('bi/views/all/detail_all_aak', {
  scope: 'all',
  path: '/SalQuery/GetAllAAKDetailData',
  trend: (data) => groupTrend(data, group()),
  view(answer, subject) {
    const Groups = ringsOf(answer, groups, (data, at) => groupRing(data, at, groups[at]!.name));
    const Lines = ringsOf(answer, lines, (data, at) => groupLineRing(data, group(), at));
    return (trend) => (
      <>
        <Block title={`${subject}-${asked.value.span === '1' ? '年累计' : '月累计'}`}>
          <Groups
            id="group"
            more={subject === 'STD' ? [{}, { '>6吨': shown(heavierLight(answer.data.value)) }] : undefined}
          />
        </Block>
        <GroupCuts subject={subject} trend={trend} lines={<Lines id="line" />} />
      </>
    );
  },
});
