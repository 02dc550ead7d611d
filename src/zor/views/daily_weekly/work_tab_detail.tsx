/** The weekly reports under review, section by section. The key work stands only in each office's own report. */
import { screen } from '../../../common/screen';
import { Page, Tabs } from '../../../common/ui/pieces';
import { ChildArea, tabHost } from '../../../common/ui/tab_host';
import { paramsOf } from '../../../common/windows';
import type { ReviewContract } from '../../daily_weekly/review';
import { weeklySections } from '../../daily_weekly/sections';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/daily_weekly/work_tab_detail': ReviewContract;
  }
}

const keys = ['dynamics', 'marketing', 'support'] as const;
type Key = (typeof keys)[number];
const windowOf = (key: Key) => `zor/views/daily_weekly/work_weekly_${key}` as const;

let selection = paramsOf('zor/views/daily_weekly/work_tab_detail').amountType!;
const child = (key: Key) => ({ screen: windowOf(key), params: () => ({ amountType: selection }) });
const host = tabHost<Key>({
  children: { dynamics: child('dynamics'), marketing: child('marketing'), support: child('support') },
  onReturn: push,
});
function push() {
  host.tell('refreshPage', { amounmtType: selection });
}

screen('zor/views/daily_weekly/work_tab_detail', {
  settings: zorSettings,
  initLoading: () => host.show('dynamics'),
  on: {
    refreshPage({ amounmtType }) {
      if (!amounmtType) return;
      selection = amounmtType;
      push();
    },
  },
  view: () => (
    <Page
      top={
        <Tabs
          again
          active={host.active.value || 'dynamics'}
          onChoose={host.show}
          tabs={keys.map((key) => ({ key, name: weeklySections[key].name }))}
        />
      }
    >
      <ChildArea of={host} />
    </Page>
  ),
});
