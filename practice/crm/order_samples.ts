import type { OrderTabParams } from '../../src/crm/workbill/order';
import type { Samples } from '../samples';
import { dayAgo } from '../world';
import { orders, rowOf } from './orders';
import { technicians } from './station';

function orderIn(state: '01' | '03'): OrderTabParams {
  const row = rowOf(orders.find((order) => order.state === state)!);
  return {
    orderType: state,
    orderID: row.ID,
    orderBillNo: row.vBillNo,
    orderEventID: row.EventID,
    orderReferID: row.vReferID,
    orderPersonName: row.vCallCenterPsnName,
    orderServiceType: row.vServiceType,
    orderServiceDate: row.vDate,
    orderOrgFlag: 'FWZ',
    orderHandOver: row.vCanHandOver,
    cusName: row.vCstmname,
    cusTel: row.vCallTel,
  };
}
/** The order's own pages are opened with its number as `vBillNo`. */
const ownPage = ({ orderBillNo = '', ...order }: OrderTabParams) => ({ ...order, vBillNo: orderBillNo });
const month = () => dayAgo(0).slice(0, 7);

export const samples: Samples = {
  dealer: {
    'crm/views/workbill/orderlist_01': () => ({}),
    'crm/views/workbill/orderlist_02': () => ({}),
    'crm/views/workbill/orderlist_03': () => ({}),
    'crm/views/workbill/orderlist_all': () => ({}),
    'crm/views/workbill/orderlist_voice': () => ({
      beginDate: month(),
      endDate: month(),
      // The figure of the statistics that counts all orders.
      vSearchCode: '01',
      vSearchItem: '01',
    }),
    'crm/views/workbill/ordertab': () => orderIn('01'),
    'crm/views/workbill/orderdetails': () => ownPage(orderIn('01')),
    'crm/views/workbill/historicalrecord': () => ownPage(orderIn('03')),
    'crm/views/workbill/orderlist_leader_see': () => ({}),
    'crm/views/workbill/orderlist_statistics': () => ({}),
    'crm/views/customerVoice/voice_search': () => ({}),
    'crm/views/channel_information/service_station_information': () => ({}),
    'crm/views/channel_information/maintenance_technician': () => ({}),
    'crm/views/channel_information/technician_edit': () => ({ type: 'edit', nXLGID: technicians[0]!.id }),
    'crm/views/Zedura/Zedura_list': () => ({ MenuParam: '{"vOprtType":"01"}' }),
    'crm/views/Zedura/Zedura_notice_list': () => ({}),
  },
  maker: {
    'crm/views/user/manageuser': () => ({}),
  },
};
