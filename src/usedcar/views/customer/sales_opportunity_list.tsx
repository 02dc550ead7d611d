/** Who may buy a used truck, and who was lost: call them, open them, begin a new one. */
import { signal } from '@preact/signals';
import { Plus } from 'lucide-preact';
import { screen } from '../../../common/screen';
import { List } from '../../../common/ui/list';
import { Facts, IconButton, Page, SearchRow, Tabs } from '../../../common/ui/pieces';
import { searchedList } from '../../../common/ui/searched_list';
import { openEMPWindow } from '../../../common/windows';
import { ProspectRow } from '../../customer/prospect_row';
import { getSalesOpportunityList } from '../../customer/sales_opportunity';
import type { OpportunityRow } from '../../customer/services';
import { endsAtTotal } from '../../totals';
import { usedCarSettings } from '../../usedcar_app_settings';

const tabs = [
  { key: '01', name: '潜在' },
  { key: '02', name: '流失' },
] as const;
type StateTab = (typeof tabs)[number]['key'];

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/customer/sales_opportunity_list': {
      events: {
        /** An opportunity was saved. `newFlag` is for the list of walk-in customers, which opens the same form. */
        refreshPage: { newFlag?: string } | undefined;
      };
    };
  }
}

const returnPageID = 'usedcar/views/customer/sales_opportunity_list';
const state = signal<StateTab>('01');

const { text, list, search, change } = searchedList<OpportunityRow>({
  fetch: (filterStr, nPageIndex) => getSalesOpportunityList({ filterStr, vChanceState: state.value, nPageIndex }),
  ended: endsAtTotal,
});

function choose(tab: StateTab) {
  // @outside A second tap asks again only for those who may still buy.
  if (tab === '02' && state.value === '02') return;
  state.value = tab;
  change();
}

screen(returnPageID, {
  settings: usedCarSettings,
  initLoading: search,
  on: { refreshPage: search },
  view: () => (
    <Page
      title="销售机会"
      right={
        <IconButton
          icon={Plus}
          label="新增销售机会"
          onTap={() => openEMPWindow('usedcar/views/customer/add_sales_opportunity', { returnPageID })}
        />
      }
      top={
        <>
          <Tabs again active={state.value} onChoose={choose} tabs={tabs} />
          <SearchRow value={text} placeholder="搜索客户姓名、手机、车型" onSearch={search} />
        </>
      }
    >
      <List
        of={list}
        empty="没有找到销售机会"
        row={(opportunity) => (
          <ProspectRow
            key={opportunity.VCUS}
            of={opportunity}
            lost={state.value === '02'}
            onTap={() =>
              opportunity.VCUS &&
              openEMPWindow('usedcar/views/customer/modify_sales_opportunity', { vcus: opportunity.VCUS, returnPageID })
            }
          >
            <Facts of={{ '预计成交时间：': opportunity.KNOCKDOWNTIME, '意向车型：': opportunity.OCARTYPENAME }} />
          </ProspectRow>
        )}
      />
    </Page>
  ),
});
