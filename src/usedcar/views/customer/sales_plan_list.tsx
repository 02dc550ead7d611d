/** The salesman's follow-ups: who is due today, who is overdue, who was lost. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { List } from '../../../common/ui/list';
import { Facts, Page, SearchRow, Tabs, Tag } from '../../../common/ui/pieces';
import { searchedList } from '../../../common/ui/searched_list';
import { openEMPWindow } from '../../../common/windows';
import { ProspectRow } from '../../customer/prospect_row';
import { getSalesPlanList } from '../../customer/sales_opportunity';
import type { PlanRow } from '../../customer/services';
import { endsAtTotal } from '../../totals';
import { usedCarSettings } from '../../usedcar_app_settings';

const tabs = [
  { key: '01', name: '当天' },
  { key: '02', name: '延期' },
  { key: '03', name: '流失' },
] as const;
export type PlanTab = (typeof tabs)[number]['key'];

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/customer/sales_plan_list': {
      events: {
        /** A follow-up was recorded: back to the tab that it was opened from. */
        refreshPage: { rsType?: PlanTab };
      };
    };
  }
}

const rsType = signal<PlanTab>('01');
const { text, list, search, change } = searchedList<PlanRow>({
  fetch: (filterStr, nPageIndex) => getSalesPlanList({ filterStr, rsType: rsType.value, nPageIndex }),
  ended: endsAtTotal,
});
function choose(tab: PlanTab) {
  rsType.value = tab;
  change();
}

screen('usedcar/views/customer/sales_plan_list', {
  settings: usedCarSettings,
  initLoading: search,
  on: {
    refreshPage({ rsType: tab }) {
      if (tab) choose(tab);
    },
  },
  view: () => (
    <Page
      title="跟进计划"
      top={
        <>
          <Tabs again active={rsType.value} onChoose={choose} tabs={tabs} />
          <SearchRow value={text} placeholder="搜索客户姓名、手机、车型" onSearch={search} />
        </>
      }
    >
      <List
        of={list}
        empty="没有需要跟进的客户"
        row={(plan) => (
          <ProspectRow
            key={plan.VCUS}
            of={plan}
            lost={rsType.value === '03'}
            tag={rsType.value === '02' && <Tag kind="waiting">已过期{plan.LASTDAY}天</Tag>}
            onTap={() =>
              openEMPWindow('usedcar/views/customer/assert_sales_plan', { VCUS: plan.VCUS ?? '', rsType: rsType.value })
            }
          >
            <div class="facts">
              <b>{plan.REMARKGOAL}</b>
            </div>
            <Facts of={{ '意向车型：': plan.OCARTYPENAME }} />
          </ProspectRow>
        )}
      />
    </Page>
  ),
});
