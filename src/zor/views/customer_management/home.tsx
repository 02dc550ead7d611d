/** All that is known of a key account, in four tabs. */
import { Building2, ChartNoAxesCombined, Truck, Users } from 'lucide-preact';
import { screen } from '../../../common/screen';
import { setStatusColor } from '../../../common/status_bar';
import { Page } from '../../../common/ui/pieces';
import { ChildArea, FootTabs, tabHost } from '../../../common/ui/tab_host';
import { paramsOf } from '../../../common/windows';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/home': {
      params: { VKAID: string };
      events: {
        /** @outside Only the tab in view keeps what it has loaded. */
        closeOtherPages: undefined;
      };
    };
  }
}

const { VKAID = '' } = paramsOf('zor/views/customer_management/home');
const params = () => ({ VKAID });
const host = tabHost({
  children: {
    business: { screen: 'zor/views/customer_management/business_information', params },
    management: { screen: 'zor/views/customer_management/management_information', params },
    cooperation: { screen: 'zor/views/customer_management/cooperative_information', params },
    organisation: { screen: 'zor/views/customer_management/institutional_framework', params },
  },
});

screen('zor/views/customer_management/home', {
  settings: zorSettings,
  initLoading() {
    setStatusColor();
    host.show('business');
  },
  on: { closeOtherPages: host.closeOthers },
  view: () => (
    <Page
      title="客户档案"
      foot={
        <FootTabs
          of={host}
          tabs={[
            { key: 'business', name: '工商信息', icon: Building2 },
            { key: 'management', name: '经营信息', icon: Truck },
            { key: 'cooperation', name: '合作信息', icon: ChartNoAxesCombined },
            { key: 'organisation', name: '组织架构', icon: Users },
          ]}
        />
      }
    >
      <ChildArea of={host} />
    </Page>
  ),
});
