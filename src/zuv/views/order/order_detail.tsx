/** One order, to read; its contract photos are a tap away. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Card, Failed, Page, Row } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { ChangeDateFormat } from '../../customer';
import { OrderCards } from '../../order/order_cards';
import { newOrder, ofOrder } from '../../order/record';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/order/order_detail': { params: { vOrderID: string } };
  }
}

const { vOrderID } = paramsOf('zuv/views/order/order_detail');
const order = signal<Record<string, any> | null>(null);
const failed = signal(false);

async function getOrderInfo() {
  const answer = await call('/Order/GetOrderDetail', { vOrderID }, { failure: 'silent' });
  order.value = answer.ok ? answer.reply.data : null;
  failed.value = !order.value;
}
const goUpload = ({ NOrderID, isCanUpload }: Record<string, any>) =>
  openEMPWindow('zuv/views/order/order_contract', { vOrderID: NOrderID, isCanUpload });

const Detail = ({ of: told }: { of: Record<string, any> }) => (
  <>
    <Card title={told.VOrderNO} note={ChangeDateFormat(told.orderTime, 'yyyy/MM/dd hh:mm')}>
      <Row label="合同照片" hint="查看" onTap={() => goUpload(told)} />
    </Card>
    <OrderCards order={{ ...newOrder, ...ofOrder(told) }} total={told.NSumCarPrice} />
  </>
);

screen('zuv/views/order/order_detail', {
  settings: zuvSettings,
  initLoading: getOrderInfo,
  view: () => (
    <Page title="订单">
      {failed.value && <Failed onRetry={getOrderInfo} />}
      {order.value && <Detail of={order.value} />}
    </Page>
  ),
});
