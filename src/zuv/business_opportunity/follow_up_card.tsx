import type { ComponentProps } from 'preact';
import { Card } from '../../common/ui/pieces';
import { fields } from './form';
import { Area, Choice, Shown, When } from './rows';

const isLost = () => fields.vHopeDegree.value === 'F';

export const FollowUpCard = () => (
  <Card title="销售跟进">
    <Intent of="vSta" label="客户状态" from="LCSTATUS" />
    <Intent of="vHopeDegree" label="客户级别" from="HOPEDEGREE" />
    <Shown of="nEarnestYN" label="是否交订金" />
    <When is={isLost}>
      <Choice of="vAban" label="战败原因" from="LOSTREASON" />
    </When>
    {/* Lost to another brand: to which one? */}
    <When is={() => fields.vAban.value === '01'}>
      <Choice of="vAbanDetail" label="具体原因" from="VIEBRAND" />
    </When>
    <When is={isLost}>
      <Area of="vAbanReason" label="原因说明" placeholder="请填写您的原因说明" />
    </When>
  </Card>
);
const Intent = (row: ComponentProps<typeof Choice>) => <Choice {...row} required locked={fields.intentLocked.value} />;
