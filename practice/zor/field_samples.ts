import type { Samples } from '../samples';
import { dealers } from '../world';
import { activities, type PracticeActivity } from './activities';
import { troubled } from './transport';

const keysOf = ({ number, begin, end, form, level }: PracticeActivity) => ({
  VBILLNO: number,
  DBEGINDATE: begin,
  DENDDATE: end,
  VACTIVITYFORM: form,
  VACTIVITYLEVEL: level,
});
const own = activities.filter(({ dealer }) => dealer === dealers[0]);
/** An activity whose photos were sent back, and one whose photos are submitted. */
const returned = () => own.find(({ isReturned }) => isReturned)!;
const reported = () => own.find(({ photosSent }) => photosSent)!;
const sales = { MenuParam: '{"vOprtType":"1"}' };
const shipment = () => {
  const { vehicle, job } = troubled();
  return { vVin: vehicle.vin, vTjobno: job, excptionFlag: '0' };
};

export const samples: Samples = {
  dealer: {
    'zor/views/market_activity/market_summaryreport_list': () => ({}),
    'zor/views/market_activity/market_explain': () => ({}),
    'zor/views/market_activity/market_eventphotos': () => keysOf(returned()),
    'zor/views/market_activity/market_event_tickets': () => keysOf(returned()),
    'zor/views/market_activity/market_multiple_choice': () => ({ dataList: [], VBILLNO: returned().number }),
    'zor/views/market_activity/market_spare_photos': () => ({ VBILLNO: returned().number }),
    'zor/views/market_activity/market_active_list': () => ({}),
    'zor/views/market_activity/market_active_detail': () => ({ vBillNo: reported().number }),
    'zor/views/market_activity/market_signin_list': () => ({ vBillNo: reported().number }),
    'zor/views/market_activity/market_qrcode_signin': () => ({ vBillNo: reported().number }),
    'zor/views/market_activity/market_query_planning': () => ({}),
    'zor/views/market_activity/market_notification': () => ({}),
    'zor/views/market_activity/market_notification_detail': () => ({ msgContent: '三月的品鉴会提前一周举办。' }),
    'zor/views/market_activity/market_publicity_checklist': () => ({}),
    'zor/views/market_activity/market_publicity_check_search': () => ({}),
    // 701 is the check of this month.
    'zor/views/market_activity/market_publicity_check_detail': () => ({ vType: '1', vID: '701' }),
    'zor/views/shop_check/one_network': () => ({ MenuParam: '{"vOprtType":"01"}' }),
    'zor/views/e_fence/e_fence': () => sales,
    'zor/views/e_fence/vehicle_location': () => sales,
    'zor/views/tracking_vehicle/tracking_vehicle_list': () => ({}),
  },
  maker: {
    'zor/views/market_activity/market_activitycheck': () => ({}),
    'zor/views/market_activity/market_check_detail': () => ({ vBillNo: own[0]!.number }),
    'zor/views/e_fence/efence_change_list': () => ({}),
    'zor/views/e_fence/efence_change_detail': () => ({
      info: JSON.stringify({
        VBRANCHNAMESHORT: '济南泉城重卡贸易一部',
        VCENTER: '117.1269,36.6577',
        VUPDATECENTER: '117.0941,36.2061',
        VREASON: '停车场搬迁至泰安新址',
        VAPPLYNAME: '王建国',
        DAPPLYTIME: '2026-12-20 09:30',
      }),
    }),
    'zor/views/tracking_delivery/tracking_delivery_main': () => ({ cartype: '0' }),
    'zor/views/tracking_delivery/tracking_delivery_detail': shipment,
    'zor/views/tracking_delivery/tracking_delivery_location': shipment,
    'zor/views/tracking_delivery/tracking_delivery_exception': shipment,
    'zor/views/tracking_vehicle/tracking_vehicle_main_new': () => ({
      vVin: shipment().vVin,
      // Despite its name, this parameter takes the product's code.
      jobno: troubled().vehicle.model.code,
      vdate: '2026-12-26 09:30',
      vStatu: '在途',
    }),
  },
};
