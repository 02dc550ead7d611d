import { type Answer, type Asked, type CallOptions, callPath, type Reply } from '../common/requests';
import type { Done, Path, ReplyTo } from '../common/services';
import type { ReplyForm } from '../common/settings';
import type { PictureClass } from './pictures';

/** The replies of this service: one record, or many. */
export interface One<T> extends Done {
  vData: T;
}
export interface Many<T> extends Done {
  vDataList: T[];
}

/** Who the user is to this service, what he may do, what is photographed at each type of repair, and a bill's states. */
interface SignedIn extends One<{ nOperatorID: string; vLoginKey: string; vToken: string; vUserName: string }> {
  vDataList: { vTransCode: string }[];
  vDataList2: { vServiceType: string; vPicClassList: Required<PictureClass>[] }[];
  vDataList4: { vCode: string; vName: string }[];
}

/** A picture's file; all else that the service is told stands in the address. */
type Upload = (form: { repairPic?: File }) => One<{ nPicId: string }>;

declare module '../common/services' {
  interface Services {
    '/BillTest/RepairBillUploadPic': Upload;
    '/BillTest/UploadWTSPic': Upload;
    '/BillTest/UploadDealerPic': Upload;
    '/BillTest/UploadXLGPic': Upload;
    '/BillTest/GetUserInfo': (user: {
      vUserID: string;
      vUserName: string;
      vCompanyCode: string;
      vDeviceOS: 'IOS' | 'Android';
      vIMEI: string;
      vMobileInfo: string;
      vDeviceDate: string;
      vAppName: string;
      vDeviceInfo: unknown;
    }) => SignedIn;
    '/BillTest/GetDictionaryByCode': (dictionary: { vDict: string }) => Many<{
      VDICTCHILD: string;
      VDICTCHILDNAME: string;
    }>;
    /** What waits at each item of the menu. */
    '/BillTest/QueryTipNum': () => Many<{ vTransCode: string; nNum: number }>;
  }
}

type Says = Pick<ReplyForm, 'field' | 'message'>;
const status: Says = { field: 'status', message: ['message', 'vErrMsg'] };
const statusErr: Says = { field: 'status', message: ['vErrMsg', 'message'] };
const vStatusErr: Says = { field: 'vStatus', message: ['vErrMsg', 'message'] };
const vStatus: Says = { field: 'vStatus', message: ['message', 'vErrMsg'] };

/** By path: the field that means success, and where the text of a refusal is looked for first. */
const forms = {
  '/BillTest/GetUserInfo': statusErr,
  '/BillTest/GetOutBillByOprtID': status,
  '/BillTest/GetManyRptBillDetail': vStatus,
  '/BillTest/UpdateOutBillStatus': statusErr,

  '/BillTest/GetFeedBackBillCount': vStatusErr,
  '/BillTest/GetFeedBackBills': vStatusErr,
  '/BillTest/GetOneFeedBackBill': vStatusErr,
  '/BillTest/GetAllFeedBackBillDetail': vStatusErr,
  '/BillTest/CommitFeedBack': statusErr,
  '/BillTest/GetDeptList': vStatusErr,
  '/BillTest/HandoverBill': statusErr,
  '/BillTest/GetOrderListLeaderSeeInit': status,
  '/BillTest/QueryOrderListLeaderSee': status,
  '/BillTest/GetOrderListStatisticsInit': status,
  '/BillTest/QueryOrderListStatistics': status,

  '/BillTest/getVoiceEchartsList': status,

  '/BillTest/GetDealerInfo': status,
  '/BillTest/GetDealerPicList': status,
  '/BillTest/DealDealerInfo': status,
  '/BillTest/GetXLGList': status,
  '/BillTest/DealXLGInfo': status,
  '/BillTest/DeleteXLGInfo': status,

  '/BillTest/RepairBillQuery': status,
  '/BillTest/ManagerBillQuery': status,
  '/BillTest/RepairBillQueryDetail': vStatusErr,
  '/BillTest/RepairBillQueryDetailProduct': status,
  '/BillTest/RepairBillQueryDetailCust': status,
  '/BillTest/RepairBillQueryDetailStatus': status,
  '/BillTest/RepairBillQueryDetailMap': vStatusErr,
  '/BillTest/UserBillEvaluateItem': vStatusErr,
  '/BillTest/QueryServiceActions': status,
  '/BillTest/RepairBillQueryRemaining': status,

  '/BillTest/RepairBillStatusUpdate': status,
  '/BillTest/RefuseBill': status,
  '/BillTest/StopBill': statusErr,
  '/BillTest/QueryRepairGroupList': status,
  '/BillTest/RepairBillServiceUpgradeInfo': status,
  '/BillTest/RepairBillCommitServiceUpgrade': vStatusErr,
  '/BillTest/NoUploadXSZReason': status,
  '/BillTest/RepairBillScanResultChange': vStatus,
  '/BillTest/RepairBillCommitVINResult': vStatusErr,
  '/BillTest/QueryTruckInfo': vStatusErr,

  '/BillTest/RepairBillQueryPic': status,
  '/BillTest/getServiceActivityItem': status,
  '/BillTest/DeletePic': vStatusErr,
  '/BillTest/CheckVIPCode': vStatusErr,
  '/BillTest/UseVIPCode': vStatusErr,

  '/BillTest/GetDictionaryByCode': status,
  '/BillTest/ApplyBillSave': status,
  '/BillTest/ApplyBillQuery': status,
  '/BillTest/GetRptBillListForWTS': status,
  '/BillTest/GetWTSDetail': status,
  '/BillTest/DealWTSBill': status,
  '/BillTest/CreateDMSWTS': statusErr,
  '/BillTest/GetBillToWTS': status,
  '/BillTest/GetCostStatisticsInit': status,
  '/BillTest/QueryCostStatistics': status,

  '/BillTest/GetBranchList': status,
  '/BillTest/GetBranchRepairBillReport': status,
  '/BillTest/GetNewUserApp': status,
  '/BillTest/DealNewUserApp': status,
} satisfies { [P in Path]?: Says };

/** The paths that `askService` can ask. */
export type ServicePath = keyof typeof forms;

/** Asks the after-sales service. What a screen does on failure stands in the options, as for `call`. */
export function askService<P extends ServicePath>(path: P, ...asked: Asked<P>): Promise<Answer<ReplyTo<P>>>;
export function askService(path: ServicePath, data: object = {}, options?: CallOptions): Promise<Answer<Reply>> {
  return callPath(path, data, { reply: forms[path], ...options });
}
