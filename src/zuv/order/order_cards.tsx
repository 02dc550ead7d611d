import { amountText } from '../../common/money';
import { Card, LongRow, Row, Tag, type TagKind } from '../../common/ui/pieces';
import { noZero, type Order } from './record';
import type { OrderRow } from './services';

/** @outside Red is "00", the state in which an order can still be changed. */
const filterStatusColor = (state = ''): TagKind => {
  if (state === '00') return 'wrong';
  return ['10', '20', '30'].includes(state) ? 'done' : 'fact';
};
/** How far an order is. */
export const OrderState = ({ of }: { of: OrderRow }) =>
  of.VFinishStateName ? <Tag kind={filterStatusColor(of.VFinishState)}>{of.VFinishStateName}</Tag> : null;

/** What was ordered and for how much, to read. */
export const OrderCards = ({ order, total }: { order: Order; total: string | undefined }) => (
  <>
    <Card>
      <Row label="车型">{order.nSaleTypeName}</Row>
      <Row label="预购产品">{[order.nProdCode, order.vProdName].filter(Boolean).join(' ')}</Row>
      <Row label="适应性产品">{Number(order.vCAdaptability) === 1 ? '是' : '否'}</Row>
      <Row label="车身颜色">{order.vCarColor}</Row>
    </Card>
    <Card>
      <Row label="需求数量">{order.nRequestCount}</Row>
      <Row label="订金">{amountText(order.nSubscription)}</Row>
      <Row label="预计提车日期">{order.dDemand}</Row>
      <Row label="车成交单价">{amountText(order.nPrice)}</Row>
      <Row label="改装单价">{amountText(order.nModifyPrice)}</Row>
      <Row label="车辆总价">
        <strong>{amountText(noZero(total))}</strong>
      </Row>
    </Card>
    {(order.vModify || order.vRemark) && (
      <Card>
        <LongRow label="改装说明">{order.vModify}</LongRow>
        <LongRow label="备注">{order.vRemark}</LongRow>
      </Card>
    )}
  </>
);
