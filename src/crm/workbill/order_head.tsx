import { Card } from '../../common/ui/pieces';
import { FactRows, type FactsOf } from '../repairbill/facts';
import type { ComplaintBill, OrderSide } from './order';

const orderFacts: FactsOf<OrderSide> = [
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
    {order.data ? (
      <FactRows of={order.data} facts={complaintFacts} />
    ) : (
      <FactRows of={order as OrderSide} facts={orderFacts} />
    )}
  </Card>
);
