import type { JobStatus } from '../../src/zor/car_scan/services';
import type { Samples } from '../samples';
import { ago, dayAgo } from '../world';
import { checkBill, checkRadius, sentBack, typeOf, whyAway } from './checks';
import { headquarters, offices, outlets, unsignedAt, vehicles, warehouses } from './story';

const outlet = outlets[0]!;
const warehouse = warehouses[0]!;
/** The user ids of a seller and of a warehouse keeper in field sales. */
const [seller, keeper] = ['9501', '601'];
/** A receipt of the outlet that still lacks a signature. */
const receipt = () => {
  const { number, status } = unsignedAt(outlet)[0]!.receipt!;
  return { vWHjobno: number, nowStatus: String(status) as JobStatus };
};
const atWarehouse = { vStorageID: warehouse.id, storageName: warehouse.name, vPropertywh: warehouse.property!.name };
const message = {
  msgTitle: '车辆故障提醒',
  msgContent: '客户王振东的车辆上报故障码 P0201#请在 2 小时内联系客户#处理结果请填入报修单',
  createTime: ago(0, 9, 12),
};
const menu = (params: object) => ({ MenuParam: JSON.stringify(params) });
const month = { beginDate: dayAgo(30), endDate: dayAgo(0) };
const allEvaluations = { ...month, vOrgType: '01', vOrgID: headquarters.id };
const reviewed = { beginData: month.beginDate, endData: month.endDate, vStatus: '01' as const, dataList: '[]' };
const office = offices[0]!;
const dealer = office.dealers[0]!;
const allDeliveries = { vRoleType: '01' as const, vRoleID: headquarters.id };
const stage = { ...allDeliveries, title: '待出基地', vPointCode: '01' };

/** Scans, stock checks with their photos and statistics, evaluations, deliveries, centres, messages. */
export const samples: Samples = {
  dealer: {
    'zor/views/car_scan_code/car_scan_code': () => ({}),
    'zor/views/car_scan_code/unsignedList': () => ({
      vZorDealerId: outlet.dealer!.id,
      vBranchID: outlet.id,
      vStorageID: '',
      storageName: '',
      storageCode: '',
      vPropertywh: '',
    }),
    'zor/views/car_scan_code/collect_evaluate': receipt,
    'zor/views/car_scan_code/commonSignature': () => ({
      ...receipt(),
      showTitle: true,
      title: '签名',
      parentPageId: 'zor/views/car_scan_code/car_scan_code',
      fireEventName: 'getSignatureCallback',
    }),
    'zor/views/car_scan_code/car_scan_code_message': () => ({
      msg: '车辆到货成功！',
      returnPageId: 'zor/views/car_scan_code/car_scan_code',
      good: true,
    }),
    'zor/views/car_scan_code/commonConfirm': () => ({
      msg: '是否确认提交？',
      parentPageID: 'zor/views/car_scan_code/commonSignature',
      _cancel: '取消',
    }),
    'zor/views/car_scan_code/vehicle_appraise': () => ({
      pageParam: { nOperatorID: seller, vVin: vehicles[0]!.vin },
    }),
    'zor/views/operator_log/operator_log2': () => ({
      typeID: '-2',
      nOperatorID: seller,
      lastPageID: 'zor/views/car_scan_code/car_scan_code',
      lastPageUrl: '../car_scan_code/car_scan_code.html',
    }),
    'zor/views/operator_log/operator_log_detail2': () => ({
      nOperatorID: seller,
      typeID: '-2',
      vStorageID: outlet.id,
      storageName: outlet.name,
      vVin: vehicles.find(({ place, settled }) => place === outlet && settled)!.vin,
      queryTypeVal: '-2',
    }),
    'zor/views/car_check/car_check2': () => ({}),
    'zor/views/car_check/car_check_dealer': () => ({}),
    'zor/views/car_check/check_vehicle_location': () => ({
      vehicleInfo: {
        vLngCenter: String(outlet.lng),
        vLatCenter: String(outlet.lat),
        vRadius: String(checkRadius),
        vCheckTitle: outlet.name,
        vVin: sentBack.vin,
        vFlag: '1',
        vInfo: whyAway(sentBack),
        vLng: String(sentBack.lng),
        vLat: String(sentBack.lat),
        vTime: ago(0, 8, 30),
      },
    }),
    'zor/views/car_check/review_submit_or_view': () => ({
      vCheckType: typeOf(sentBack),
      vCheckBillNo: checkBill(sentBack),
      vVin: sentBack.vin,
      NWHID: outlet.id,
      VWHCODE: outlet.dealer!.code,
      VTARGETCODE: outlet.code,
      handleType: 'submit',
      vAppType: '1',
    }),
    'zor/views/center_point_entry/center_point_entry_z': () => menu({ vOprtType: '01' }),
    'zor/views/sys_main/main_message_dealer': () => ({}),
    'zor/views/sys_main/main_message_detail_dealer': () => ({ ...message, messageType: 'remind' }),
  },
  maker: {
    'zor/views/car_scan_code/scan_transition': () => menu({ vOprtType: '1' }),
    'zor/views/car_in_out_stock/car_in_out_stock': () => ({ ...atWarehouse, storageCode: warehouse.code }),
    'zor/views/car_in_out_stock/car_in_out_stock_message': () => ({
      msg: '车辆定位不在济南改装一库的电子围栏内！',
      returnPageId: 'zor/views/car_in_out_stock/car_in_out_stock',
    }),
    'zor/views/car_in_out_stock/car_in_out_stock_storageSelect': () => ({
      nOperatorID: keeper,
      vStorageID: warehouse.id,
      storageList: warehouses.map(({ id, name }) => ({ WHID: id, WHNAME: name })),
      returnPageID: 'zor/views/car_in_out_stock/car_in_out_stock',
    }),
    'zor/views/operator_log/operator_log': () => ({
      ...atWarehouse,
      storageCode: warehouse.code,
      typeID: '-1',
      nOperatorID: keeper,
      lastPageID: 'zor/views/car_in_out_stock/car_in_out_stock',
      lastPageUrl: '../car_in_out_stock/car_in_out_stock.html',
    }),
    'zor/views/operator_log/operator_log_detail': () => ({
      ...atWarehouse,
      typeID: '-1',
      nOperatorID: keeper,
      vVin: vehicles.find(({ place }) => place === warehouse)!.vin,
      queryTypeVal: '-1',
    }),
    'zor/views/car_check/car_check': () => ({}),
    'zor/views/car_check/car_check_sh': () => ({}),
    'zor/views/car_check/review_photos_dealer': () => ({}),
    'zor/views/car_check/review_photos_handelsvertretung': () => ({
      ...reviewed,
      sdcId: office.id,
      sdcName: office.name,
    }),
    'zor/views/car_check/review_dealer_vin_list': () => ({
      ...reviewed,
      sdcId: office.id,
      dealerId: dealer.id,
      WHCODE: dealer.code,
      dealName: dealer.name,
    }),
    'zor/views/car_check/review_library_vin_list': () => ({
      ...reviewed,
      whCode: warehouse.code,
      whName: warehouse.name,
    }),
    'zor/views/car_check_count/car_check_count': () => ({}),
    'zor/views/car_check_count/car_check_count_2': () => ({ sdcId: office.id, sdcName: office.name }),
    'zor/views/car_check_count/car_check_count_3': () => ({ deaId: dealer.id, sdcId: office.id }),
    'zor/views/car_check_count/car_count_wh_list': () => ({}),
    'zor/views/car_check_count/car_count_wh_detail': () => ({
      whList: [],
      whCode: warehouse.code,
      whName: warehouse.name,
    }),
    'zor/views/car_check/evaluate_statistics': () => menu({}),
    'zor/views/car_check/evaluate_particulars': () => allEvaluations,
    'zor/views/car_check/evaluate_location_details': () => ({
      ...month,
      vOrgType: '03',
      vOrgID: dealer.id,
      vQueryType: '04',
    }),
    'zor/views/car_check/evaluate_vehicle': () => allEvaluations,
    'zor/views/car_check/evalua_detail': () => ({
      VWHJOBNO: vehicles.find(({ place }) => place === warehouse)!.receipt!.number,
    }),
    'zor/views/car_check/delivery_home': () => ({}),
    'zor/views/car_check/delivery_statistics': () => allDeliveries,
    'zor/views/car_check/delivery_strain': () => allDeliveries,
    'zor/views/car_check/delivery_dealer_list': () => stage,
    'zor/views/car_check/delivery_dealer_detail': () => stage,
    'zor/views/center_point_entry/center_point_entry_e': () => ({}),
    'zor/views/center_point_entry/center_point_query_e': () => ({ WHID: warehouse.id, userid: keeper }),
    'zor/views/sys_main/main_message_mfrs': () => ({}),
    'zor/views/sys_main/main_message_detail_mfrs': () => message,
    'zor/views/southeast_business/message_list': () => ({}),
    'zor/views/southeast_business/message_info': () => ({ ...message, msgTitle: '发运通知', msgSource: '10' }),
  },
};
