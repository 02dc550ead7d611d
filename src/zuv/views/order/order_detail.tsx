/** One order, to read; its contract photos are a tap away. */
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Card, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { ChangeDateFormat } from '../../customer';
import { OrderCards, OrderState } from '../../order/order_cards';
import { newOrder, ofOrder } from '../../order/record';
import type { OrderRow } from '../../order/services';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/order/order_detail': { params: { vOrderID: string } };
  }
}

const { vOrderID = '' } = paramsOf('zuv/views/order/order_detail');
const order = makeReading(async () => {
  const answer = await call('/Order/GetOrderDetail', { vOrderID }, { failure: 'silent' });
  return answer.ok && answer.reply.data;
});
const goUpload = ({ NOrderID = '', isCanUpload = '' }: OrderRow) =>
  openEMPWindow('zuv/views/order/order_contract', { vOrderID: NOrderID, isCanUpload });

const Detail = ({ of: told }: { of: OrderRow }) => (
  <>
    <Card title={told.VOrderNO} note={ChangeDateFormat(told.orderTime, 'yyyy/MM/dd hh:mm')}>
      <Row label="客户">{told.VCusName}</Row>
      <Row label="移动电话">{told.VMobile}</Row>
      <Row label="订单状态">
        <OrderState of={told} />
      </Row>
      <Row label="厂牌">{told.NFactoryName}</Row>
      <Row label="合同照片" hint="查看" onTap={() => goUpload(told)} />
    </Card>
    <OrderCards order={{ ...newOrder, ...ofOrder(told) }} total={told.NSumCarPrice} />
  </>
);

screen('zuv/views/order/order_detail', {
  settings: zuvSettings,
  initLoading: order.load,
  view: () => (
    <Page title="订单">
      <Read of={order}>{(told) => <Detail of={told} />}</Read>
    </Page>
  ),
});
