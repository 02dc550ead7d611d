/** @outside Shows a service station what the details of a coupon look like. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { SampleCard } from '../../spare_center/sample_card';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/spare_center/service_station': object;
  }
}

screen('zuv/views/spare_center/service_station', {
  view: () => (
    <Page title="服务站">
      <SampleCard rows={['备件名称', '积分', '会员姓名', '联系电话', '会员级别', '卷码状态', '库存类型']} />
    </Page>
  ),
});
