/** One product line in an area or at a dealer: a tab for each measure, all at the same month. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { ChildArea, type TabHost, tabHost } from '../../../common/ui/tab_host';
import { paramsOf } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { Board } from '../../board';
import type { Change } from '../../group/line_tabs';
import { isConverted, measureOf, type Selection, tabNames } from '../../group/selection';
import type { Code } from '../../group/services';
import { type Measure, MeasureTabs, type Plan, planChoice, plans } from '../../measures';
import { queryDay, thisMonth } from '../../months';
import { type Picked, pickLineMonth } from '../../pickers';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/group/detail_tab': {
      params: { amountType: Omit<Selection, `pla_type_${string}`> };
      events: Pick<Picked, 'setdate' | 'setAmountType'>;
    };
  }
}

const given: Partial<Selection> = paramsOf('bi/views/group/detail_tab').amountType ?? {};
const { areaName = '', areaValue = '', nav_active_code = '', nav_active_name = '', companyflage = 0 } = given;
const place = given.dealeridName || areaName;
const title = place ? `${nav_active_name}-${place}` : `品系-${nav_active_name || '牵引'}`;

const month = signal(given.dateName || thisMonth());
const plan = signal<Plan>('pc');
const first = measureOf(given.content_select);
const tab = (): Measure => host.active.value || first;

/** Ids travel as text, a missing one as 0. */
const idOf = (id: Code | undefined) => String(id ?? '') || 0;
const user = {
  ZUV_ZOR_UserID: idOf(given.ZUV_ZOR_UserID),
  ZUV_ZOR_UserCode: given.ZUV_ZOR_UserCode ?? '',
  ZUV_ZOR_UserName: given.ZUV_ZOR_UserName ?? '',
};
/** @outside A change names the measure by its code, a whole selection by its tab. */
const change = (content_select: Selection['content_select']): Change => ({
  dateName: month.peek(),
  dateValue: queryDay(month.peek()),
  areaName,
  areaValue,
  nav_active_code,
  nav_active_name,
  content_select,
  companyflage,
  pla_type_code: plan.peek(),
  pla_type_name: plans[plan.peek()],
  dealerid: idOf(given.dealerid),
  dealeridName: given.dealeridName ?? '',
  ndealerid: idOf(given.ndealerid),
  zy_ndealerid: idOf(given.zy_ndealerid),
});
const selection = (): Selection => ({ ...change(tabNames[tab()]), ...user });

const params = () => ({ amountType: selection() });
const host: TabHost<Measure> = tabHost({
  children: {
    STD: { screen: 'bi/views/group/detail_STD', params },
    AAK: { screen: 'bi/views/group/detail_AAK', params },
    ORD: { screen: 'bi/views/group/detail_order', params },
    INV: { screen: `bi/views/group/detail_stock_${isConverted(nav_active_code) ? 'dump' : 'tow'}`, params },
    PLA: { screen: 'bi/views/group/detail_scheduling', params },
  },
  // Other choices may have been made since the tab was last in front.
  onReturn: () => host.tell('refreshPage', { amounmtType: selection() }),
});

screen('bi/views/group/detail_tab', {
  settings: biSettings,
  initLoading: () => host.show(first),
  on: {
    setdate({ amountTypeName }) {
      month.value = amountTypeName;
      host.tell('setdate', change(tab()));
    },
    setAmountType({ amountType, selectType }) {
      // Without a `selectType`, the choice comes from a list that this page didn't open.
      if (!selectType) return;
      plan.value = amountType as Plan;
      host.tell('setAmountType', change(tab()));
    },
  },
  view: () => (
    <Board
      title={title}
      choices={[
        { name: '当前年月', value: month.value, onTap: () => pickLineMonth(month.peek()) },
        ...(tab() === 'PLA' ? [planChoice(plan.value)] : []),
      ]}
      top={<MeasureTabs active={tab()} onChoose={host.show} />}
    >
      <ChildArea of={host} />
    </Board>
  ),
});
