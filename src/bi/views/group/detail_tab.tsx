/** One product line in an area or at a dealer: a tab for each measure, all at the same month. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { screen } from '../../../common/screen';
import { ChildArea, tabHost } from '../../../common/ui/tab_host';
import { fire, paramsOf } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { Board } from '../../board';
import type { Change } from '../../group/line_tabs';
import { isConverted, measureOf, type Selection, tabNames } from '../../group/selection';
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

const screens = {
  STD: 'bi/views/group/detail_STD',
  AAK: 'bi/views/group/detail_AAK',
  ORD: 'bi/views/group/detail_order',
  INV: isConverted(nav_active_code) ? 'bi/views/group/detail_stock_dump' : 'bi/views/group/detail_stock_tow',
  PLA: 'bi/views/group/detail_scheduling',
} as const;

const month = signal(given.dateName || thisMonth());
const plan = signal<Plan>('pc');
const tab = signal<Measure>(measureOf(given.content_select));

/** Ids travel as text, and none of them as 0. */
const idOf = (id: Selection['dealerid'] | undefined) => String(id ?? '') || 0;
const user = {
  ZUV_ZOR_UserID: idOf(given.ZUV_ZOR_UserID),
  ZUV_ZOR_UserCode: given.ZUV_ZOR_UserCode ?? '',
  ZUV_ZOR_UserName: given.ZUV_ZOR_UserName ?? '',
};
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
const selection = (): Selection => ({ ...change(tabNames[tab.peek()]), ...user });

const params = () => ({ amountType: selection() });
const host = tabHost<Measure>({
  children: Object.fromEntries(Object.entries(screens).map(([key, screen]) => [key, { screen, params }])) as never,
});

/** A screen that is there already asks again, for whatever was chosen since; so does the one in front. */
function choose(key: Measure) {
  const child = screens[key];
  const isThere = phone.windows.list().includes(child);
  tab.value = key;
  host.show(key);
  if (isThere) fire(child, 'refreshPage', { amounmtType: selection() });
}
const tell = (event: 'setdate' | 'setAmountType') => fire(screens[tab.peek()], event, change(tab.peek()));

screen('bi/views/group/detail_tab', {
  settings: biSettings,
  initLoading: () => host.show(tab.peek()),
  on: {
    setdate({ amountTypeName }) {
      month.value = amountTypeName;
      tell('setdate');
    },
    setAmountType({ amountType, selectType }) {
      if (!selectType) return;
      plan.value = amountType as Plan;
      tell('setAmountType');
    },
  },
  view: () => (
    <Board
      title={title}
      choices={[
        { name: '当前年月', value: month.value, onTap: () => pickLineMonth(month.peek()) },
        ...(tab.value === 'PLA' ? [planChoice(plan.value)] : []),
      ]}
      top={<MeasureTabs active={tab.value} onChoose={choose} />}
    >
      <ChildArea of={host} />
    </Board>
  ),
});
