import { dayIn } from '../../common/dates';
import { amountText } from '../../common/money';
import { Tag } from '../../common/ui/pieces';
import type { DocumentRecord } from './services';

type Lists = 'PreOrders' | 'ReductionList' | 'JiankongcheTicheList' | 'CashExtractionList' | 'StockTransferList';
type Details = 'PreOrders' | 'Reduction' | 'JiankongcheTiche' | 'CashExtraction' | 'StockTransfer';
type Decisions =
  | 'auditOrCancelOrder'
  | 'AuditOrCancelReduction'
  | `auditOrCancel${'JiankongcheTiche' | 'CashExtraction' | 'StockTransfer'}`;
export interface DocumentKind {
  page: 'pre_order' | 'reduction' | 'monitor_extraction_car' | 'cash_extraction_car' | 'stock_transfer';
  title: string;
  /** The menu item whose badge counts the waiting documents. */
  code: string;
  /** The state that an approval leads to. */
  approved: string;
  list: `/ZRXService/get${Lists}`;
  detail: `/ZRXService/get${Details}ById`;
  decision: `/ZRXService/${Decisions}`;
  /** The service's number for the approval of this kind. */
  step: string;
  /** The decision can have a remark. */
  remarks?: boolean;
  /** Planned month by month: the list shows one month, and the decision settles product, quantity and day. */
  planned?: boolean;
  /** What the dealer asks for, in one line. */
  what: (record: DocumentRecord) => string;
  /** The other facts of a record, shown under the name of its vehicle. */
  facts: (record: DocumentRecord) => Record<string, string | undefined>;
}

const vehicles = ({ VPRODNAME = '', NPLANQTY }: DocumentRecord) =>
  VPRODNAME + (NPLANQTY ? ` ×\u00a0${NPLANQTY}\u00a0辆` : '');

export const isIn = (state: string) => (record: DocumentRecord) => record.VFINISHSTATE === state;
export const waiting = '10';
export function stateOf(record: DocumentRecord, { approved }: DocumentKind) {
  if (isIn(waiting)(record)) return <Tag kind="waiting">待审核</Tag>;
  return isIn(approved)(record) ? <Tag kind="done">已审核</Tag> : null;
}

export const preOrders: DocumentKind = {
  page: 'pre_order',
  title: '预订单',
  code: 'COMAPP-MA-001',
  approved: '20',
  list: '/ZRXService/getPreOrders',
  detail: '/ZRXService/getPreOrdersById',
  decision: '/ZRXService/auditOrCancelOrder',
  step: '02',
  remarks: true,
  planned: true,
  what: vehicles,
  facts: ({ NPLANQTY, NPRICE }) => ({ 计划数量: NPLANQTY, 单价: amountText(NPRICE) }),
};

export const reductions: DocumentKind = {
  page: 'reduction',
  title: '降价',
  code: 'COMAPP-MA-002',
  approved: '15',
  list: '/ZRXService/getReductionList',
  detail: '/ZRXService/getReductionById',
  decision: '/ZRXService/AuditOrCancelReduction',
  step: '06',
  what: vehicles,
  facts: (record) => ({
    车架号: record.VVIN,
    原价: amountText(record.NPRICE),
    降价金额: amountText(record.NREDUCTIONAMT),
  }),
};

export const monitoredReleases: DocumentKind = {
  page: 'monitor_extraction_car',
  title: '监控车提取',
  code: 'COMAPP-MA-003',
  approved: '20',
  list: '/ZRXService/getJiankongcheTicheList',
  detail: '/ZRXService/getJiankongcheTicheById',
  decision: '/ZRXService/auditOrCancelJiankongcheTiche',
  step: '22',
  remarks: true,
  what: ({ VPRODNAME = '' }) => VPRODNAME,
  facts: (record) => ({
    车架号: record.VVIN,
    监控方: record.VMONITORNAME,
    入库日期: dayIn(record.DSTOCKIN),
    已付金额: amountText(record.NPAIDAMT),
  }),
};

export const cashReleases: DocumentKind = {
  page: 'cash_extraction_car',
  title: '现金车提取',
  code: 'COMAPP-MA-004',
  approved: '20',
  list: '/ZRXService/getCashExtractionList',
  detail: '/ZRXService/getCashExtractionById',
  decision: '/ZRXService/auditOrCancelCashExtraction',
  step: '22',
  remarks: true,
  what: ({ VPRODNAME = '' }) => VPRODNAME,
  facts: (record) => ({
    车架号: record.VVIN,
    到账金额: amountText(record.NPAIDAMT),
    到账日期: dayIn(record.DPAID),
  }),
};

export const stockTransfers: DocumentKind = {
  page: 'stock_transfer',
  title: '库存调拨',
  code: 'COMAPP-MA-005',
  approved: '20',
  list: '/ZRXService/getStockTransferList',
  detail: '/ZRXService/getStockTransferById',
  decision: '/ZRXService/auditOrCancelStockTransfer',
  step: '28',
  what: ({ VPRODNAME = '', VOUTDEALERNAME }) => VPRODNAME + (VOUTDEALERNAME ? `，从${VOUTDEALERNAME}调入` : ''),
  facts: (record) => ({
    车架号: record.VVIN,
    调出单位: record.VOUTDEALERNAME,
    调入单位: record.VDEALERNAME,
  }),
};
