import { type CallOptions, call, type Reply } from '../common/requests';
import type { ReplyForm } from '../common/settings';

type Says = Pick<ReplyForm, 'field' | 'message'>;
const status: Says = { field: 'status', message: ['message', 'vErrMsg'] };
const statusErr: Says = { field: 'status', message: ['vErrMsg', 'message'] };
const vStatus: Says = { field: 'vStatus', message: ['vErrMsg', 'message'] };
const vStatusMessage: Says = { field: 'vStatus', message: ['message', 'vErrMsg'] };

/** On each path of the after-sales service: the field that means success, and the one with the text of a refusal. */
const forms = {
  '/BillTest/GetUserInfo': statusErr,
  '/BillTest/GetOutBillByOprtID': status,
  '/BillTest/GetManyRptBillDetail': vStatusMessage,
  '/BillTest/UpdateOutBillStatus': statusErr,

  '/BillTest/GetFeedBackBillCount': vStatus,
  '/BillTest/GetFeedBackBills': vStatus,
  '/BillTest/GetOneFeedBackBill': vStatus,
  '/BillTest/GetAllFeedBackBillDetail': vStatus,
  '/BillTest/CommitFeedBack': statusErr,
  '/BillTest/GetDeptList': vStatus,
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
  '/BillTest/RepairBillQueryDetail': vStatus,
  '/BillTest/RepairBillQueryDetailProduct': status,
  '/BillTest/RepairBillQueryDetailCust': status,
  '/BillTest/RepairBillQueryDetailStatus': status,
  '/BillTest/RepairBillQueryDetailMap': vStatus,
  '/BillTest/UserBillEvaluateItem': vStatus,
  '/BillTest/QueryServiceActions': status,
  '/BillTest/RepairBillQueryRemaining': status,

  '/BillTest/RepairBillStatusUpdate': status,
  '/BillTest/RefuseBill': status,
  '/BillTest/StopBill': statusErr,
  '/BillTest/QueryRepairGroupList': status,
  '/BillTest/RepairBillServiceUpgradeInfo': status,
  '/BillTest/RepairBillCommitServiceUpgrade': vStatus,
  '/BillTest/NoUploadXSZReason': status,
  '/BillTest/RepairBillScanResultChange': vStatusMessage,
  '/BillTest/RepairBillCommitVINResult': vStatus,
  '/BillTest/QueryTruckInfo': vStatus,

  '/BillTest/RepairBillQueryPic': status,
  '/BillTest/getServiceActivityItem': status,
  '/BillTest/DeletePic': vStatus,
  '/BillTest/CheckVIPCode': vStatus,
  '/BillTest/UseVIPCode': vStatus,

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
} satisfies Record<string, Says>;

/** Asks the after-sales service. What a screen does on failure stands in the options, as for `call`. */
export const askService = <R = Reply>(path: keyof typeof forms, data: object = {}, options?: CallOptions) =>
  call<R>(path, data, { reply: forms[path], ...options });

/** The same out of sight: neither the mask nor a failure is seen. */
export const quietly: CallOptions = { mask: false, failure: 'silent' };
