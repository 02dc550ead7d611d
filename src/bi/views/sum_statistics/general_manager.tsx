/** What a dealer has paid in a month, and what is still missing, for its general manager. */
import { Store } from 'lucide-preact';
import { shownTotal } from '../../../common/charts/numbers';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { Card, Icon } from '../../../common/ui/pieces';
import { biSettings } from '../../bi_app_settings';
import { Block, Change, isBehind, Large } from '../../board';
import { askPayments, figureGroups, PaymentBoard, type PaymentParams, task } from '../../sum_statistics/payments';
import type { PaymentRow } from '../../sum_statistics/services';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/sum_statistics/general_manager': { params: PaymentParams };
  }
}

async function query() {
  const data = await askPayments();
  // @outside Only an empty list is told, not a missing one.
  if (data?.TopData?.length === 0) phone.dialogs.toast('暂无数据！');
}

/** @outside A missing progress is 0% here, and nothing in the chairman's table. */
const Figures = ({ of }: { of: PaymentRow }) => (
  <>
    <Card>
      <div class="entry">
        <div class="entry-head">
          <Icon icon={Store} />
          <strong>{of.VDEALERTEXT || '-'}</strong>
          <small>
            {task.name} <b>{shownTotal(of[task.field])}</b>
          </small>
        </div>
      </div>
    </Card>
    {figureGroups.map((group) => (
      <Block key={group.name} title={group.name}>
        <div class="figures">
          {group.figures.map((figure) => (
            <div key={figure.field} class="figure">
              {'flag' in figure ? (
                <b>
                  <Change by={isBehind(of[figure.flag]) ? -1 : 1}>{`${of[figure.field] || 0}%`}</Change>
                </b>
              ) : (
                <Large>{shownTotal(of[figure.field])}</Large>
              )}
              <small>{figure.name}</small>
            </div>
          ))}
        </div>
      </Block>
    ))}
  </>
);

screen('bi/views/sum_statistics/general_manager', {
  settings: biSettings,
  initLoading: query,
  view: () => (
    <PaymentBoard title="来款统计-总经理" query={query}>
      {({ TopData }) => <Figures of={TopData?.[0] ?? {}} />}
    </PaymentBoard>
  ),
});
