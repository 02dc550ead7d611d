import { bills } from '../crm/story';
import type { Samples } from '../samples';
import { assists, type Event, openEvents } from './story';
import { experts, spares, type Technical, technicals } from './support_story';

/** An event of the practice dealer's station, or any other one when all of his are over. */
const own = () => openEvents().find(({ station }) => station.id === '2001') ?? openEvents()[0]!;
const keysOf = ({ id, bill }: Event) => ({ errorId: id, billId: bill.number, vehicleId: bill.vehicle.id });
const assist = () => assists.find(({ state }) => state === 'waiting') ?? assists[0]!;
const assistKeys = () => ({ ...keysOf(assist().event), assistID: assist().id });

/** A request in the wanted state, or any one when the user has taken all of those further. */
const technicalIn = (wanted: string) => technicals.find(({ state }) => state === wanted) ?? technicals[0]!;
const sparesIn = (wanted: string) => spares.find(({ state }) => state === wanted) ?? spares[0]!;
const formOf = ({ number, id, stamp, state }: Technical) => ({
  vBillNo: number,
  vBillId: id,
  dtstamp: String(stamp),
  vStatues: state,
});
const vBillNo = () => bills.find(({ support }) => support)!.number;
const stationMenu = { vSysMode: 'ZUV', vOprtType: '34' };
const regionMenu = { vSysMode: 'ZOR', vOprtType: '31' };

export const samples: Samples = {
  dealer: {
    'dud/views/service_exception/exception_type_list': () => ({ MenuParam: '{"vOprtType":"32","vSysMode":"ZUV"}' }),
    'dud/views/service_exception/exception_order_list': () => ({ datatype: '32', sysMode: 'ZUV' }),
    'dud/views/service_exception/exception_notice_list': () => ({ datatype: '01', assistFlag: '0' }),
    'dud/views/service_exception/exception_order_details': () => ({ ...keysOf(own()), datatype: '32' }),
    'dud/views/service_exception/apply_exception_info': () => ({ ...keysOf(own()), dataTpye: '01' }),
    'dud/views/exception_assist/exception_assist_list': () => ({}),
    'dud/views/exception_assist/exception_assist_details': () => ({ ...assistKeys(), feedbackType: '0' }),
    'dud/views/exception_assist/confirm_receive': assistKeys,
    'dud/views/exception_assist/reject_apply': assistKeys,
    'dud/views/focus_anomalies/focus_events': () => ({}),
    'dud/views/focus_anomalies/focusEvent_order_list': () => ({}),
    'dud/views/focus_anomalies/focusEvent_order_details': () => keysOf(own()),

    'dud/views/service_support/support_list': () => ({ MenuParam: JSON.stringify(stationMenu) }),
    'dud/views/service_support/support_repairbill_list': () => ({ vBillNo: vBillNo() }),
    'dud/views/service_support/select_support_type': () => ({ vBillNo: vBillNo() }),
    'dud/views/service_support/apply_technical_support': () => ({ vBxBillNo: vBillNo(), vFlag: '02' }),
    'dud/views/service_support/technical_support_details': () => ({
      vBillNO: technicalIn('30').number,
      vQueryType: '01',
      MenuParam: stationMenu,
    }),
    'dud/views/service_support/camera_video': () => {
      const film = technicals.flatMap(({ files }) => files).find(({ vAttaType }) => vAttaType === '03')!;
      return { vAttaUrl: film.vAttaUrl, vAttaThumUrl: '' };
    },
    'dud/views/service_support/support_trajectory': () => ({ vBillNo: technicalIn('30').number }),
    'dud/views/service_support/confirm_solve_evaluate': () => formOf(technicalIn('30')),
    'dud/views/service_support/confirm_unsolve_problem': () => formOf(technicalIn('30')),
    'dud/views/service_support/feedback_plan_details_': () => ({
      ...formOf(technicalIn('10')),
      vProblemDes: '',
      vAttaDataList: [],
    }),
    'dud/views/service_support/feedback_unsolve_details_': () => ({
      ...formOf(technicalIn('10')),
      vProblemDes: '',
      vAttaDataList: [],
    }),
    'dud/views/service_support/problem_description': () => ({ vProblemDes: technicalIn('30').text }),
    'dud/views/service_support/reason_description': () => ({ flag: 0 }),
    'dud/views/service_support/record_sound': () => ({ vAttaType: '01', owner: 'sample' }),
    'dud/views/service_support/qrcode_card': () => ({ nExpertID: experts.find(({ hasCode }) => hasCode)!.id }),
    'dud/views/service_support/spares_support_details': () => ({
      vBillNO: sparesIn('20').number,
      MenuParam: stationMenu,
    }),
    'dud/views/service_support/inventory_detail': () => {
      const { number, parts } = sparesIn('00');
      return { vBillNo: number, vSpaID: parts[0]!.id };
    },
  },
  maker: {
    'dud/views/service_support/support_list': () => ({ MenuParam: JSON.stringify(regionMenu) }),
    'dud/views/service_support/spares_support_details': () => ({
      vBillNO: sparesIn('00').number,
      MenuParam: regionMenu,
    }),
    'dud/views/service_support/spares_support_decisions': () => {
      const { number, parts } = sparesIn('00');
      const part = parts[0]!;
      return {
        data: {},
        vBillNo: number,
        vSpaID: part.id,
        nSpaname: part.name,
        nQty: String(part.wanted),
        nCrossAreaQty: String(part.elsewhere),
        vRouteIdeal: part.ideal,
        vRouteReality: '',
        vRemark: '',
      };
    },
  },
};
