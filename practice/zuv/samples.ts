import { firstFilter } from '../../src/zuv/clue/filter';
import { blank, resultsOf } from '../../src/zuv/individual_combat/consumer_loan';
import type { Samples } from '../samples';
import { models } from '../world';
import { type Lead, leads, opportunities, orders, staff } from './story';
import { profileOf } from './vehicles';

const leadIn = (wanted: Lead['state']) => leads.find(({ state }) => state === wanted)!;
const leadParams = ({ id, stamp }: Lead) => ({ vclueId: id, updDTstamp: stamp, filterD: firstFilter([]) });
/** An opportunity that has follow-ups, photos and voice notes. */
const opportunity = () => opportunities.find(({ tracks, notes }) => tracks.length > 1 && notes.length)!;
const customerParams = () => {
  const { id, record } = opportunity();
  return { cusID: id, cusName: record.vCusName, cusMobile: record.vMobile };
};
const ordered = () => opportunities.find(({ order }) => order)!;
const truck = models[0]!;
const loan = {
  ...blank,
  modelsValue: truck.name,
  carPrice: '39.8',
  initPayPercent: '30',
  loanMonthsName: '24',
  monthRates: '0.45',
  interestSubsidyMonthRates: '0.55',
  insurance: '12000',
  loanDate: '2027-01-01',
};
/** No attribute of a vehicle is chosen, so the list shows all. */
const noAttributes = { carProdSeries: '', carDriveType: '', carCabType: '', carEnginePower: '' };

export const samples: Samples = {
  dealer: {
    'zuv/views/order/order_list': () => ({}),
    'zuv/views/order/order_detail': () => ({ vOrderID: orders()[0]!.id }),
    'zuv/views/order/order_contract': () => ({ vOrderID: orders()[0]!.id, isCanUpload: '1' }),
    'zuv/views/order/add_order': () => ({ cusID: ordered().id, orderID: ordered().order!.id, orderState: '00' }),

    'zuv/views/business_opportunity/business_opportunity_list': () => ({}),
    'zuv/views/business_opportunity/business_opportunity_main': () => ({ ...customerParams(), singleYN: 1 }),
    'zuv/views/business_opportunity/add_business_opportunity': () => ({ cusID: opportunity().id, singleYN: 1 }),
    'zuv/views/business_opportunity/tracking_list': () => ({ cusID: opportunity().id }),
    'zuv/views/business_opportunity/add_tracking': () => {
      const one = opportunities.find(({ tracks }) => tracks[0]?.kind === '02')!;
      return { cusID: one.id, pk: one.tracks[0]!.id, flag: '1' };
    },
    'zuv/views/business_opportunity/collect_photo': () => ({ cusID: opportunity().id, hopeDegree: 'A' }),
    'zuv/views/business_opportunity/record_sound': () => ({ ...customerParams(), vClass: 'record' }),
    'zuv/views/business_opportunity/cartype_list': () => noAttributes,
    'zuv/views/business_opportunity/product_list': () => noAttributes,
    'zuv/views/business_opportunity/enginepower_list': () => ({}),
    'zuv/views/business_opportunity/phone_book': () => ({}),
    'zuv/views/business_opportunity/map_show': () => ({
      vProvinceName: '山东省',
      vCityName: '济南市',
      vCountryName: '历下区',
      vPCCName: '山东省 济南市 历下区',
    }),
    'zuv/views/business_opportunity/select_clue': () => {
      const clueList = leads.slice(0, 2).map(({ number, customer }) => ({
        VClew: number,
        VCusName: customer.name,
        Vtel: customer.phone,
        VFrom1Name: '线下',
        VFrom2Name: '展厅与外拓',
        VFrom3Name: '展厅',
        VFrom4Name: '自然到店',
      }));
      return { clueList, paramClew: clueList[0]!.VClew };
    },
    'zuv/views/tracking/to_be_tracked_list': () => ({}),

    'zuv/views/formal_customer/formal_customer_list': () => ({}),
    'zuv/views/formal_customer/formal_customer_work': () => {
      const { record, customer } = ordered();
      const { vCusName: cusName, vMobile: mobile, vSex, vWorkCompany: companyName } = record;
      return { cusName, mobile, vSex, companyName, formalID: customer.id, flowID: '' };
    },

    'zuv/views/clue/dispatch_list': () => ({}),
    'zuv/views/clue/dispatch_list_filter': () => ({
      vtype: '01',
      vfilter: firstFilter([]),
      defaultFilter: firstFilter([]),
    }),
    'zuv/views/clue/dispatch_dispatch': () => {
      const { id, stamp } = leadIn('new');
      return { clueList: [id], dtstamps: [stamp], filterD: firstFilter([]) };
    },
    'zuv/views/clue/confirm_list': () => ({}),
    'zuv/views/clue/confirm_invalid': () => ({ ...leadParams(leadIn('assigned')), vclew: leadIn('assigned').number }),
    'zuv/views/clue/destination_city': () => leadParams(leadIn('assigned')),
    'zuv/views/clue/follow_up_list': () => ({}),
    'zuv/views/clue/follow_up_view': () => leadParams(leadIn('valid')),
    'zuv/views/clue/follow_up_edit': () => ({ ...leadParams(leadIn('valid')), firstF: 'N' }),
    'zuv/views/clue/audit_list_dispatch': () => ({}),
    'zuv/views/clue/audit_list_fail': () => ({}),
    'zuv/views/clue/audit_list_invalid': () => ({}),
    'zuv/views/clue/set_up_list': () => ({}),
    'zuv/views/clue/set_up_view': () => ({ pk: staff[0]!.id, personName: staff[0]!.name, openFlag: '1' }),

    'zuv/views/individual_combat/business_management': () => ({}),
    'zuv/views/individual_combat/combat_loan_calculator': () => ({}),
    'zuv/views/individual_combat/loan_calculator_detail': () => ({ ...loan, ...resultsOf(loan) }),
    'zuv/views/individual_combat/intelligent_choose_car': () => ({}),
    'zuv/views/individual_combat/choose_car_detail': () => ({
      strainName: truck.series,
      platformName: profileOf(truck).nProfile1Name,
      driveName: truck.drive,
      horsepower: '',
      speedRatio: '',
      dischargeName: '',
    }),

    'zuv/views/ocr/certificates_list': () => ({}),
    'zuv/views/ocr/certificates_upload': () => ({}),
    'ocr/views/certificates_list': () => ({}),
    'ocr/views/certificates_upload': () => ({}),
  },
};
