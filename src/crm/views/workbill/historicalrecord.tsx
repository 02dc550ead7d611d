/** What happened to a work order: calls, answers and return visits, day by day. */
import { screen } from '../../../common/screen';
import { Card, Empty, Page } from '../../../common/ui/pieces';
import { Read } from '../../../common/ui/reading';
import { Timeline } from '../../../common/ui/timeline';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { readService } from '../../reading';
import { daysOf } from '../../workbill/history';
import type { OrderSide } from '../../workbill/order';
import { OrderHead } from '../../workbill/order_head';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/workbill/historicalrecord': { params: OrderSide };
  }
}

const order = paramsOf('crm/views/workbill/historicalrecord');
const { vBillNo = '', orderID: ID = '', orderEventID: EventID = '', data } = order;
// A complaint has its own record, with other ids.
const history = readService(
  '/BillTest/GetAllFeedBackBillDetail',
  data
    ? { vBillNo: data.vBillNo ?? '', ID: data.orderID ?? '', EventID: data.nEventID ?? '' }
    : { vBillNo, ID, EventID },
);

screen('crm/views/workbill/historicalrecord', {
  settings: crmSettings,
  initLoading: history.load,
  view: () => (
    <Page>
      <OrderHead of={order} />
      <Read of={history}>
        {({ vDataList }) => {
          const days = daysOf(vDataList?.[0]?.ReplyInfo ?? []);
          if (!days.length) return <Empty>暂无记录！</Empty>;
          return days.map(({ day, steps }) => (
            <Card key={day} title={day}>
              <Timeline of={steps} />
            </Card>
          ));
        }}
      </Read>
    </Page>
  ),
});
