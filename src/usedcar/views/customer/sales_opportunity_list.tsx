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
import type { ChanceRow } from '../../customer/services';
import { endsAtTotal } from '../../totals';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/customer/sales_opportunity_list': {
      events: {
        /** An opportunity was saved. */
        refreshPage: { newFlag?: string } | undefined;
      };
    };
  }
}

const returnPageID = 'usedcar/views/customer/sales_opportunity_list';
type State = '01' | '02';
const lost: State = '02';
const state = signal<State>('01');

const { text, list, search, change } = searchedList<ChanceRow>({
  fetch: (filterStr, nPageIndex) => getSalesOpportunityList({ filterStr, vChanceState: state.value, nPageIndex }),
  ended: endsAtTotal,
});

function choose(tab: State) {
  // @outside A second tap asks again only for those who may still buy.
  if (tab === lost && state.value === lost) return;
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
          <Tabs
            again
            active={state.value}
            onChoose={choose}
            tabs={[
              { key: '01', name: '潜在' },
              { key: lost, name: '流失' },
            ]}
          />
          <SearchRow value={text} placeholder="搜索客户姓名、手机、车型" onSearch={search} />
        </>
      }
    >
      <List
        of={list}
        empty="没有找到销售机会"
        row={(chance) => (
          <ProspectRow
            key={chance.VCUS}
            of={chance}
            lost={state.value === lost}
            onTap={() =>
              chance.VCUS &&
              openEMPWindow('usedcar/views/customer/modify_sales_opportunity', { vcus: chance.VCUS, returnPageID })
            }
          >
            <Facts of={{ '预计成交时间：': chance.KNOCKDOWNTIME, '意向车型：': chance.OCARTYPENAME }} />
          </ProspectRow>
        )}
      />
    </Page>
  ),
});
