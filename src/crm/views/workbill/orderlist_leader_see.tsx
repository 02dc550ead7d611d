/** Customers' complaints for managers, each with its history behind it. */
import { signal } from '@preact/signals';
import { screen } from '../../../common/screen';
import { DateRange } from '../../../common/ui/date_range';
import { List } from '../../../common/ui/list';
import { Card, Entry, Facts, Failed, Page, SearchRow, Tag, type TagKind } from '../../../common/ui/pieces';
import { crmSettings } from '../../crm_app_settings';
import { askService } from '../../service';
import { ChoiceRow, makeComplaints } from '../../workbill/complaints';
import { openOrder } from '../../workbill/order';
import type { ComplaintBill } from '../../workbill/services';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/orderlist_leader_see': object;
  }
}

const engine = signal('');
const { range, province, member, job, failed, found, start } = makeComplaints({
  choices: (user) => askService('/BillTest/GetOrderListLeaderSeeInit', user),
  query: (search) => askService('/BillTest/QueryOrderListLeaderSee', search),
  days: 30,
  engine,
});

const kinds: Record<string, TagKind> = { 待反馈: 'waiting', 反馈中: 'moving', 已完结: 'done' };

/** @outside Of all this, a complaint's page reads only `orderType`, `orderBillNo` and `data`. */
const jumpToDetail = (data: ComplaintBill) =>
  openOrder({
    orderType: '00',
    orderID: data.ID,
    orderBillNo: data.vBillNo,
    orderEventID: data.EventID,
    orderReferID: data.ReferID,
    orderPersonName: data.vCallCenterPsnName,
    orderServiceType: data.vsServiceType,
    orderServiceDate: data.vDate,
    // The service's code for the managers' organisation.
    orderOrgFlag: 'BM',
    orderHandOver: data.vCanHandOver,
    cusName: data.vCstmname,
    cusTel: data.vCallTel,
    data,
  });

screen('crm/views/workbill/orderlist_leader_see', {
  settings: crmSettings,
  initLoading: start,
  view: () => (
    <Page
      title="全部"
      top={
        <>
          <DateRange of={range} />
          <SearchRow value={engine} placeholder="请输入发动机号" onSearch={() => found.refresh()} button="查询" />
        </>
      }
    >
      <Card>
        {[province, member, job].map((choice) => (
          <ChoiceRow key={choice.label} of={choice} />
        ))}
      </Card>
      {failed.value ? (
        <Failed onRetry={start} />
      ) : (
        <List
          of={found}
          row={(bill) => (
            <Entry
              key={bill.ID}
              title={bill.vBillNo}
              tags={<Tag kind={kinds[bill.vJobTypeName ?? '']}>{bill.vJobTypeName}</Tag>}
              onTap={() => jumpToDetail(bill)}
            >
              <Facts of={{ 网员单位: bill.vBranchName, 投诉类别: bill.vQtyTypeName, 受理时长: bill.nServiceHours }} />
            </Entry>
          )}
        />
      )}
    </Page>
  ),
});
