/** STD or AAK of the whole country: groups against their targets, then each group's trend and product lines. */
import { shown } from '../../../common/charts/numbers';
import { asked, GroupCuts, group, groups, ringsOf } from '../../all/detail';
import { groupLineRing, groupRing, groupTrend, heavierLight } from '../../all/sales';
import { salesScreen } from '../../all/sales_detail';
import { Block } from '../../board';
import { lines } from '../../measures';
import { question } from '../../question';

const answer = question('/SalQuery/GetAllAAKDetailData');

salesScreen('bi/views/all/detail_all_aak', {
  answer,
  ask: ({ vYm, period }) => answer.ask({ vYm, vQueryType: `all${period}` }),
  trend: (data) => groupTrend(data, group()),
  view(subject) {
    const Groups = ringsOf(answer, groups, (data, at) => groupRing(data, at, groups[at]!.name));
    const Lines = ringsOf(answer, lines, (data, at) => groupLineRing(data, group(), at));
    return (trend) => (
      <>
        <Block title={`${subject}-${asked.value.span === '1' ? '年累计' : '月累计'}`}>
          <Groups
            id="group"
            // Only the second group, the light trucks, has a further figure.
            more={subject === 'STD' ? [{}, { '>6吨': shown(heavierLight(answer.data.value)) }] : undefined}
          />
        </Block>
        <GroupCuts subject={subject} trend={trend} lines={<Lines id="line" />} />
      </>
    );
  },
});
