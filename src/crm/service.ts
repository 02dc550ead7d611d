import { type CallOptions, call, type Reply } from '../common/requests';
import type { ReplyForm } from '../common/settings';

type Says = Pick<ReplyForm, 'field' | 'message'>;
const status: Says = { field: 'status', message: ['message', 'vErrMsg'] };
const statusErr: Says = { field: 'status', message: ['vErrMsg', 'message'] };
const vStatus: Says = { field: 'vStatus', message: ['vErrMsg', 'message'] };
const vStatusMessage: Says = { field: 'vStatus', message: ['message', 'vErrMsg'] };

/** On each path of the after-sales service: the field that means success, and the one with the text of a refusal. */
const forms = {
  GetUserInfo: statusErr,
  GetOutBillByOprtID: status,
  GetManyRptBillDetail: vStatusMessage,
  UpdateOutBillStatus: statusErr,

  RepairBillQuery: status,
  ManagerBillQuery: status,
  RepairBillQueryDetail: vStatus,
  RepairBillQueryDetailProduct: status,
  RepairBillQueryDetailCust: status,
  RepairBillQueryDetailStatus: status,
  RepairBillQueryDetailMap: vStatus,
  UserBillEvaluateItem: vStatus,
  QueryServiceActions: status,
  RepairBillQueryRemaining: status,

  RepairBillStatusUpdate: status,
  RefuseBill: status,
  StopBill: statusErr,
  QueryRepairGroupList: status,
  RepairBillServiceUpgradeInfo: status,
  RepairBillCommitServiceUpgrade: vStatus,
  NoUploadXSZReason: status,
  RepairBillScanResultChange: vStatusMessage,
  RepairBillCommitVINResult: vStatus,
  QueryTruckInfo: vStatus,

  RepairBillQueryPic: status,
  getServiceActivityItem: status,
  DeletePic: vStatus,
  CheckVIPCode: vStatus,
  UseVIPCode: vStatus,

  GetDictionaryByCode: status,
  ApplyBillSave: status,
  ApplyBillQuery: status,
  GetRptBillListForWTS: status,
  GetWTSDetail: status,
  DealWTSBill: status,
  CreateDMSWTS: statusErr,
  GetBillToWTS: status,
  GetCostStatisticsInit: status,
  QueryCostStatistics: status,
} satisfies Record<string, Says>;

/** Asks the after-sales service. What a screen does on failure stands in the options, as for `call`. */
export const askService = <R = Reply>(path: keyof typeof forms, data: object = {}, options?: CallOptions) =>
  call<R>(`/BillTest/${path}`, data, { reply: forms[path], ...options });

/** The same out of sight: neither the mask nor a failure is seen. */
export const quietly: CallOptions = { mask: false, failure: 'silent' };
