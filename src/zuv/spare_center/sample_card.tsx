import { Card, Row } from '../../common/ui/pieces';

const samples = {
  备件名称: '空气滤芯',
  积分: '800',
  会员姓名: '王振东',
  联系电话: '13905310001',
  会员级别: '金卡会员',
  零售订单: 'LS20260305001',
  出库类型: '零售出库',
  券码状态: '未使用',
  // @outside The same, as the service station's screen spells it.
  卷码状态: '未使用',
  库存类型: '正常库存',
  出库时间: '2026-03-05',
  开单人名称: '李晓明',
};

/** What a coupon's details look like. */
export const SampleCard = ({ rows }: { rows: (keyof typeof samples)[] }) => (
  <Card title="优惠券详情" note="示例">
    {rows.map((label) => (
      <Row key={label} label={label}>
        {samples[label]}
      </Row>
    ))}
  </Card>
);
