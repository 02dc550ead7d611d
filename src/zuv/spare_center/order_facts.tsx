import { Card, Row } from '../../common/ui/pieces';
import { Tel } from '../../common/ui/tel';
import { dayOf, payName, priceOf } from './order';
import { StateTag } from './order_state';
import type { Order } from './services';

/** All that an order says of itself. */
export const OrderFacts = ({ of: order }: { of: Order }) => (
  <Card title="兑换订单" note={<StateTag {...order} />}>
    <Row label="订单号">{order.order_sn}</Row>
    <Row label="商品名称">{order.goods_name}</Row>
    {order.goods_num && <Row label="数量">{order.goods_num}</Row>}
    <Row label="支付方式">{payName(order)}</Row>
    <Row label="支付金额">{priceOf(order)}</Row>
    <Row label="下单时间">{dayOf(order.add_time)}</Row>
    {order.buyer_name && <Row label="买家姓名">{order.buyer_name}</Row>}
    {order.buyer_phone && (
      <Row label="买家电话">
        <Tel number={order.buyer_phone} />
      </Row>
    )}
  </Card>
);
