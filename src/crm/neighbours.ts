import type { OfflinePhoto } from './offline_photos';
import type { BillDetail, BillRecord, BillState, ExceptionInfo, MenuType, ServiceType } from './repairbill/bill';

/** Screens that the bills' rules open and call before they are there. Each takes its contract with it when it comes. */
declare module '../common/windows' {
  interface Screens {
    'crm/views/repairbill/repairmanagetab': {
      params: { vBillNo: string; vMenuType?: MenuType; vRepairStop?: boolean };
      events: {
        showMask: undefined;
        closeMask: undefined;
        reSetBtnSubmitText: { vStatus: BillState; vServiceType: ServiceType };
        /** Without a number the scan was done or left. */
        changeScanFlag: { isScanFlag?: number };
        reLoadBillInfo: undefined;
        toAccept: { vType: 1 | 2 };
      };
    };
    'crm/views/repairbill/workdetailshome': {
      params: {
        vBillNo: string;
        vStatus: BillState;
        vServiceType: ServiceType;
        vMenuType?: MenuType;
        vBillInfo: BillRecord;
        dictServiceType?: BillDetail['vDataList'];
        dictGoodsType?: BillDetail['vDataList1'];
        vFaultList?: BillDetail['vDataList3'];
        vServiceUpgrade?: number | string;
      };
      events: {
        submitData: { isScanFlag?: number; vServiceUpgrade?: number };
        changeScanFlag: { isScanFlag: number };
        changeCreateSvc: { isCreateSvcFlag: '1' };
        exceptionSubmit: { exceptionInfo: ExceptionInfo };
        XSZBtnSubmit: undefined;
        reLoadBillInfo: undefined;
      };
    };
    'crm/views/repairbill/repairfeedback': { events: { refreshList: undefined; reFrush: undefined } };
    'crm/views/repairbill/taskingselect': { params: { vBillNo: string; exceptionInfo: ExceptionInfo } };
    'crm/views/repairbill/car_scan': { params: { vBillNo: string; vStatus: BillState } };
    'crm/views/repairbill/technicalServiceUpgrade': { params: { vBillNo: string; vType: 1 | 2 } };
    'crm/views/repairbill/overtime_feedback': {
      params: {
        reasonDictList: { V_ITEM_CODE: string; V_ITEM_VALUE: string }[];
        vUnsTypeText: string;
        exceptionInfo: ExceptionInfo;
        pageID: 'crm/views/repairbill/workdetailshome';
      };
    };
    'crm/views/repairbill/uploadimg': { events: { getOfflinePic: { vPicInfo: OfflinePhoto } } };
    'crm/views/repairbill/baiduMap': {
      params: Record<'lngP1' | 'latP1' | 'lngP2' | 'latP2', string | number> & { vBillNo: string };
    };
  }
}
