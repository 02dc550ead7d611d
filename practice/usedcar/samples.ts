import type { Samples } from '../samples';
import { appraisals, dayOf, offers, opportunities, walkIns } from './story';
import { namesOf } from './trucks';

/** The newest appraisal in this state. */
const appraised = (state: '01' | '02') => appraisals.find((one) => one.state === state)!;
/** The practice dealer's newest offer in this state. */
const offered = (state: '00' | '01') =>
  offers().find(({ listing, dealer }) => dealer.id === '2001' && listing.state === state)!;

export const samples: Samples = {
  dealer: {
    'usedcar/views/customer/customer_list': () => ({}),
    'usedcar/views/customer/add_customer': () => ({ mobile: walkIns[0]!.record.CCusMobile }),
    'usedcar/views/customer/sales_opportunity_list': () => ({}),
    'usedcar/views/customer/add_sales_opportunity': () => {
      const { key: pkey, record } = walkIns[0]!;
      return { pkey, vcusName: record.VCusName, vcusTel: record.CCusMobile };
    },
    'usedcar/views/customer/modify_sales_opportunity': () => ({ vcus: opportunities[0]!.id }),
    'usedcar/views/customer/sales_plan_list': () => ({}),
    'usedcar/views/customer/assert_sales_plan': () => ({ VCUS: opportunities[0]!.id, rsType: '01' }),

    'usedcar/views/estimate/car_estimate_list': () => ({}),
    'usedcar/views/estimate/add_estimate': () => ({ openType: '02', VAsseBillno: appraised('01').number }),
    'usedcar/views/estimate/userinfo_list': () => ({}),
    'usedcar/views/estimate/reference_price': () => {
      const { truck } = appraised('01');
      return {
        carId: truck.kind.OCarTypeCode,
        vLicenseTag: truck.licence,
        vvin: truck.vin,
        engineNum: truck.engine,
        carName: namesOf(truck.kind).OCarTypeCode,
      };
    },
    'usedcar/views/material/material_car_list': () => ({}),
    'usedcar/views/material/material_collection': () => {
      const { number, way, created } = appraised('01');
      return { vAsseBillno: number, cCancel: way, createOn: dayOf(created) };
    },

    'usedcar/views/publish/publish_car_list': () => ({}),
    'usedcar/views/publish/publish_car_message': () => ({ pbulishNo: offered('00').listing.number }),
    'usedcar/views/publish/vvin_list': () => ({}),
    'usedcar/views/publish/publish_collection': () => ({ publishNo: offered('00').listing.number }),
    'usedcar/views/publish/publish_car_tonet': () => ({ pbulishNo: offered('01').listing.number }),
    'usedcar/views/query/query_car_list': () => ({}),
    'usedcar/views/query/query_car_more': () => ({
      driver: '6×4',
      age: '1-3年',
      fuelType: '',
      letNorm: '',
      mile: '',
      publishStatus: '',
      soupBegin: '300',
      soupEnd: '',
    }),
    'usedcar/views/query/query_car_details': () => ({ pbulishNo: offered('01').listing.number }),
    'usedcar/views/stock/stock_car_list': () => ({}),
    'usedcar/views/stock/stock_car_details': () => ({ billNo: appraised('02').number }),
  },
};
