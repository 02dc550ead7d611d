/** The service activities of a repair bill, and what is left of each. */
import { screen } from '../../../common/screen';
import type { ReplyTo } from '../../../common/services';
import { Card, Empty, LongRow, Page, Row } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/service_action': {
      /** The activities as JSON. */
      params: { serviceActions: string };
    };
  }
}

type Activities = NonNullable<ReplyTo<'/BillTest/QueryServiceActions'>['vDataList']>;
const { serviceActions } = paramsOf('crm/views/repairbill/service_action');
const activities: Activities = JSON.parse(serviceActions || '[]');

screen('crm/views/repairbill/service_action', {
  settings: crmSettings,
  view: () => (
    <Page title="服务活动详情">
      {activities.map(({ vName, vPrice, vRemark }, at) => (
        <Card key={at}>
          <Row label="活动名称：">{vName}</Row>
          <Row label="剩余金额：">{vPrice || 0}元</Row>
          <LongRow label="备注：">{vRemark}</LongRow>
        </Card>
      ))}
      {!activities.length && <Empty>暂无数据！</Empty>}
    </Page>
  ),
});
