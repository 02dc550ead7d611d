import { noFilter } from '../../src/zor/tco/record';
import type { Samples } from '../samples';
import { dayAgo, dealers } from '../world';
import { orderIn, parcelNumber, stockPlaces } from './spare_parts';
import { offices } from './story';
import { tcoRecords } from './tco';

/** An urgent order whose parts have arrived. */
const urgent = () => ({ vBillNo: orderIn(6).number });

export const samples: Samples = {
  dealer: {
    'zor/views/sparepart_service/sparepart_inventory_list': () => ({}),
    'zor/views/sparepart_service/sparepart_inventory_map': () => ({
      mapList: stockPlaces('WG9725520072').map(({ VLNG, VLAT, NCOUNT }) => ({
        VLNG: String(VLNG),
        VLAT: String(VLAT),
        NCOUNT: String(NCOUNT),
      })),
    }),
    'zor/views/sparepart_service/sparepart_inventory_detail': () => ({
      vSpaKey: 'WG',
      vWHCode: stockPlaces('WG')[0]!.VWHCODE,
      lng: 117.12,
      lat: 36.65,
    }),
    'zor/views/sparepart_service/sparepart_interior_detail': urgent,
    'zor/views/sparepart_service/sparepart_big_detail': () => ({ vBillNo: orderIn(4, true).number }),
    'zor/views/sparepart_service/sparepart_in_detail': () => ({ ...urgent(), vStatusName: '订单审核', vSubType: '02' }),
    'zor/views/sparepart_service/sparepart_out_detail': () => ({
      ...urgent(),
      vStatusName: '备件发运',
      vSubType: '05',
    }),
    'zor/views/sparepart_service/sparepart_urgency_detail': () => ({
      ...urgent(),
      vExpressType: '01',
      vExpressNO: parcelNumber(urgent().vBillNo),
    }),
    'zor/views/sales_rebate/sales_rebate_qhindex': () => ({}),
    'zor/views/tco/customer_list_add': () => ({}),
    'zor/views/tco/customer_detail': () => ({
      DETAILDATA: tcoRecords[0]!,
      orgtype: 'dealer',
      vDealerID: dealers[0]!.id,
      vsource: 'add',
    }),
    'zor/views/tco/customer_tco': () => ({ detaildata: tcoRecords[0]! }),
  },
  maker: {
    'zor/views/sparepart_service/sparepart_tracking_list': () => ({ MenuParam: '{"vOprtType":"1"}' }),
    'zor/views/sales_rebate/sales_rebate_shindex': () => ({}),
    'zor/views/sales_rebate/sales_rebate_shdetails': () => ({ vMonth: dayAgo(0).slice(0, 7), vCode: offices[0]!.id }),
    'zor/views/tco/customer_list': () => ({}),
    'zor/views/tco/customer_filter': () => ({
      filterdata: noFilter,
      dealerlist: offices[0]!.dealers.map(({ code, name }) => ({ vdealercode: code, vdealername: name })),
    }),
  },
};
