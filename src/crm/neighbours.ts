import type { OfflinePhoto } from './offline_photos';
import type { BillPage, BillState, ServiceType } from './repairbill/bill';

/** Screens that the bills' rules open and call before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'crm/views/repairbill/car_scan': { params: { vBillNo: string; vStatus: BillState } };
    'crm/views/repairbill/uploadimg': {
      params: { vBillNo: string; vServiceType: ServiceType };
      events: { getOfflinePic: { vPicInfo: OfflinePhoto } };
    };
    'crm/views/repairbill/rescueroute': { params: BillPage };
    /** The photo of an authorisation letter ("01") or a settlement sheet ("02"). */
    'crm/views/repairbill/svc_bill_item': {
      params: { vBillNO: string; vPicID: string; vPicUrl: string; vPageType?: '0' | '1'; vPicType?: '01' | '02' };
    };
    'crm/views/repairbill/svc_bill_create': { params: { VBXBillNO: string } };
    'crm/views/repairbill/attorney_check': { params: { vBillNo: string; vOprtType: string; vType: '01' | '02' } };
    'dud/views/service_support/select_support_type': { params: { vBillNo: string } };
    'dud/views/service_support/support_repairbill_list': { params: { vBillNo: string } };
    'crm/views/repairbill/baiduMap': {
      params: Record<'lngP1' | 'latP1' | 'lngP2' | 'latP2', string | number> & { vBillNo: string };
    };
  }
}
