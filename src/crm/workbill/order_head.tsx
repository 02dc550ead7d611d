import { FactRows } from '../../common/ui/fact_rows';
import { Card } from '../../common/ui/pieces';
import { type FactsOf, factsOf } from '../repairbill/facts';
import type { OrderSide } from './order';
import type { ComplaintBill } from './services';

const orderFacts: FactsOf<Partial<OrderSide>> = [
  ['工单编号', 'vBillNo'],
  ['坐席工号', 'orderPersonName'],
  ['服务目录', 'orderServiceType'],
  ['创建时间', 'orderServiceDate'],
  ['客户姓名', 'cusName'],
  ['来电电话', 'cusTel'],
];
const complaintFacts: FactsOf<ComplaintBill> = [
  ['工单编号', 'vBillNo'],
  ['网员单位', 'vBranchName'],
  ['工单状态', 'vJobTypeName'],
  ['投诉类别', 'vQtyTypeName'],
  ['受理时长', 'nServiceHours'],
];

/** Which work order this is, for those who answer it or for managers. */
export const OrderHead = ({ of: order }: { of: Partial<OrderSide> }) => (
  <Card>
    <FactRows of={order.data ? factsOf(order.data, complaintFacts) : factsOf(order, orderFacts)} />
  </Card>
);
