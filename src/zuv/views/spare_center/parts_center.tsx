/** @outside Shows a spare-parts centre what the details of a coupon look like. */
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { SampleCard } from '../../spare_center/sample_card';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/spare_center/parts_center': object;
  }
}

screen('zuv/views/spare_center/parts_center', {
  view: () => (
    <Page title="备品中心">
      <SampleCard
        rows={[
          '备件名称',
          '积分',
          '会员姓名',
          '联系电话',
          '会员级别',
          '零售订单',
          '出库类型',
          '券码状态',
          '出库时间',
          '开单人名称',
        ]}
      />
    </Page>
  ),
});
