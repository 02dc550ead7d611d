import { Entry, Facts } from '../../common/ui/pieces';
import { dayOf, payName, priceOf } from './order';
import { StateTag } from './order_state';
import type { Order } from './services';

export const OrderRow = ({ of: order, onTap }: { of: Order; onTap: () => void }) => (
  <Entry title={order.goods_name} tags={<StateTag {...order} />} onTap={onTap}>
    <div class="facts">
      <b>{priceOf(order)}</b> {payName(order)}
    </div>
    <Facts of={{ 订单号: order.order_sn, 下单时间: dayOf(order.add_time) }} />
  </Entry>
);
