import type { ParamsOf } from '../../common/windows';
import type { BillRecord } from '../repairbill/bill';

/** What the map of a rescue is opened with. */
export const wayTo = (bill: BillRecord): ParamsOf<'crm/views/repairbill/baiduMap'> => ({
  vBillNo: bill.vBillNo ?? '',
  lngP1: bill.vBeginLon || 0,
  latP1: bill.vBeginLat || 0,
  lngP2: bill.vEndLon || 0,
  latP2: bill.vEndLat || 0,
});
