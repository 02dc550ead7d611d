import type { Done, Told } from '../../common/services';
import type { Many, One } from '../service';

/** A call-centre work order that the service side has to answer, or has answered. */
interface CalledOrder {
  ID: string;
  vBillNo: string;
  EventID: string;
  vCallCenterPsnName: string;
  vDate: string;
  vCstmname: string;
  vCallTel: string;
  vCanHandOver: string;
}
interface ListedOrder extends CalledOrder {
  vReferID: string;
  vServiceType: string;
  /** This field and those below are only in the list behind a figure of the statistics. */
  vDepartmentName: string;
  vStateFeedback: string;
  vOverTime: string;
  vFeedbackTime: string;
  vInformationLevel: string;
}
export type FeedBackBill = Told<ListedOrder>;
/** A work order as managers see it. */
interface Complaint extends CalledOrder {
  ReferID: string;
  vsServiceType: string;
  vBranchName: string;
  vJobTypeName: string;
  vQtyTypeName: string;
  nServiceHours: string;
  /** The two ids with which the order's history is asked for. */
  orderID: string;
  nEventID: string;
}
export type ComplaintBill = Told<Complaint>;
interface CountedComplaints {
  vProName: string;
  vBranchName: string;
  nQtyChanPin: number;
  nQtyXiaoShou: number;
  nQtyFuWu: number;
  nQtyBeiPin: number;
  nSum: number;
}
export type ComplaintCount = Told<CountedComplaints>;

interface OrderSearch {
  vPersonNo: string;
  vQueryType: string;
  vOrgFlag: string;
  vBeginDate: string;
  vEndDate: string;
  vSearchCode?: string;
  vSearchItem?: string;
}
/** In each filter, 0 and an empty text both mean "all". */
export interface ComplaintSearch {
  nOperatorID: string;
  vBeginDate: string;
  vEndDate: string;
  nProID: string | number;
  nId: string | number;
  vJob?: string | number;
  vEngineCode?: string;
}
interface Choices extends Many<{ nProID: string; vProName: string }> {
  vDataList2: { nId: string; vBranchName: string }[];
  /** The states to filter by; only the search for single complaints has them. */
  vDataList3?: { vJobType: string; vJobTypeName: string }[];
}
export type ComplaintChoices = Told<Choices>;

interface DictItem {
  VDictItem: string;
  VDictDes: string;
}
export type AskedItem = Told<DictItem>;
interface Call extends One<{ ID: string; vCallTime: string; vCallContent: string; VOpinion: string }> {
  /** The states that an answer may give the order, and what has to be answered. */
  vDataList: DictItem[];
  vDataList1: DictItem[];
}
export type CallDetail = Told<Call>;
interface Feedback {
  vBillNo: string;
  ID: string;
  EventID: string;
  vOrgFlag: string;
  vReferID: string;
  FeedID: string;
  vFeedContent: string;
  vFeedBackState: string;
  vFeedBackObj: (DictItem & { vFeedContent: string })[];
}

/** Something that happened to a work order: 1 the customer called, 2 he was answered, 3 he was called back. */
interface StoredReply {
  IsLightalk: number;
  vGroupDate: string;
  vReplyDate: string;
  serviceCatalog?: string;
  answerPeople?: string;
  callTheContent?: string;
  processingAfter?: string;
  vReplyDept?: string;
  vOprt?: string;
  vFeedStatusName?: string;
  vReplyContext?: string;
  vReviewResults?: string;
  vSuggestion?: string;
}
export type Reply = Told<StoredReply>;

declare module '../../common/services' {
  interface Services {
    /** The service's code for the user's organisation, and how many work orders it has in each state. */
    '/BillTest/GetFeedBackBillCount': () => One<{
      vOrgFlag: string;
      countUnFeed: number;
      countFeeding: number;
      countFeeded: number;
    }>;
    '/BillTest/GetFeedBackBills': (search: OrderSearch) => Many<ListedOrder>;
    '/BillTest/GetOneFeedBackBill': (order: { vBillNo: string; ID: string; EventID: string; vOrgFlag: string }) => Call;
    '/BillTest/GetAllFeedBackBillDetail': (order: {
      vBillNo: string;
      ID: string;
      EventID: string;
    }) => Many<{ ReplyInfo: StoredReply[] }>;
    '/BillTest/CommitFeedBack': (answer: Feedback) => Done;
    /** `vTargetType` "01": departments. */
    '/BillTest/GetDeptList': (asked: { vTargetType: '01' }) => Many<{ nDeptID: string; vDeptName: string }>;
    '/BillTest/HandoverBill': (order: { vBillNo: string; nDeptID: string }) => Done;

    '/BillTest/GetOrderListLeaderSeeInit': (user: { nOperatorID: string }) => Choices;
    '/BillTest/QueryOrderListLeaderSee': (search: ComplaintSearch) => Many<Complaint>;
    '/BillTest/GetOrderListStatisticsInit': (user: { nOperatorID: string }) => Choices;
    '/BillTest/QueryOrderListStatistics': (search: ComplaintSearch) => Many<CountedComplaints>;
  }
}
