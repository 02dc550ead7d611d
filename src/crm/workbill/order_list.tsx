import { signal } from '@preact/signals';
import { dayText } from '../../common/dates';
import { screen } from '../../common/screen';
import { clean } from '../../common/ui/clean';
import { DateRange, makeDateRange } from '../../common/ui/date_range';
import { List, wholeList } from '../../common/ui/list';
import { Entry, Facts, Page, SearchRow } from '../../common/ui/pieces';
import { crmSettings } from '../crm_app_settings';
import { askService } from '../service';
import { countOrders, type ListType, openOrder } from './order';
import type { FeedBackBill } from './services';

/** The figure that was tapped in the statistics of customers' voices. */
export interface VoiceFigure {
  beginDate: string;
  endDate: string;
  vSearchCode: string;
  vSearchItem: string;
}
export interface OrderListEvents {
  refreshList: undefined;
}
type OrderListScreen = `crm/views/workbill/orderlist_${'01' | '02' | '03' | 'all' | 'voice'}`;

interface Props {
  title: string;
  type: ListType;
  /** The user can search by period and by person. */
  search?: boolean;
  figure?: Partial<VoiceFigure>;
}
/** One of the lists of work orders that wait for an answer from the service side, or have had it. */
export function orderListPage(id: OrderListScreen, { title, type, search, figure }: Props): void {
  /** The service's code for the user's organisation. */
  let vOrgFlag = '';
  const person = signal('');
  const range = makeDateRange({
    start: search ? [dayText(-6), dayText()] : [figure?.beginDate ?? '', figure?.endDate ?? ''],
    // Two weeks, the first and the last day included.
    search: { most: 13, span: '只能查询两周的数据！' },
  });

  const orders = wholeList({
    async fetch() {
      if (!vOrgFlag) {
        const counted = await askService('/BillTest/GetFeedBackBillCount');
        if (!counted.ok) return counted;
        vOrgFlag = counted.reply.vData?.vOrgFlag ?? '';
      }
      return askService('/BillTest/GetFeedBackBills', {
        vPersonNo: person.peek(),
        vQueryType: type,
        vOrgFlag,
        vBeginDate: range.begin.peek(),
        vEndDate: range.end.peek(),
        ...(figure && { vSearchCode: figure.vSearchCode, vSearchItem: figure.vSearchItem }),
      });
    },
    read({ vDataList }) {
      countOrders();
      return vDataList;
    },
  });
  const isAskable = () => !search || range.fits();
  const load = () => isAskable() && orders.refresh();

  const open = (bill: FeedBackBill) =>
    openOrder({
      orderType: type,
      orderID: bill.ID,
      orderBillNo: bill.vBillNo,
      orderEventID: bill.EventID,
      orderReferID: bill.vReferID,
      orderPersonName: bill.vCallCenterPsnName,
      orderServiceType: bill.vServiceType,
      orderServiceDate: bill.vDate,
      orderOrgFlag: vOrgFlag,
      orderHandOver: bill.vCanHandOver,
      cusName: bill.vCstmname,
      cusTel: bill.vCallTel,
    });
  const facts = (bill: FeedBackBill) =>
    figure
      ? {
          转交部门: bill.vDepartmentName || '暂无',
          反馈状态: bill.vStateFeedback || '暂无',
          转交时间: bill.vOverTime || '暂无',
          反馈时间: bill.vFeedbackTime || '暂无',
          信息级别: bill.vInformationLevel || '暂无',
        }
      : { 服务目录: bill.vServiceType, 坐席工号: bill.vCallCenterPsnName, 创建时间: bill.vDate };

  screen(id, {
    settings: crmSettings,
    initLoading: load,
    on: { refreshList: () => isAskable() && orders.reread() },
    view: () => (
      <Page
        title={title}
        top={
          search && (
            <>
              <DateRange of={range} />
              <SearchRow value={person} clean={clean.digits} placeholder="请输入坐席号" onSearch={load} button="查询" />
            </>
          )
        }
      >
        <List
          of={orders}
          empty={search ? '未搜索到相关内容，请重新输入！' : '暂无相关内容！'}
          row={(bill) => (
            <Entry key={bill.ID} title={bill.vBillNo} onTap={() => open(bill)}>
              <Facts of={facts(bill)} />
            </Entry>
          )}
        />
      </Page>
    ),
  });
}
