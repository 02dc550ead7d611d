/** How far one shipment has come, step by step. */
import { signal } from '@preact/signals';
import { Clock, MapIcon } from 'lucide-preact';
import { GetZORUserInfo } from '../../../common/module_users';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Card, Icon, Page, Row, Tag } from '../../../common/ui/pieces';
import { Timeline } from '../../../common/ui/timeline';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { failure, flagOf } from '../../tracking_delivery/shipment';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tracking_delivery/tracking_delivery_detail': {
      params: { vVin: string; vTjobno: string; excptionFlag: string };
    };
  }
}

interface Info {
  data?: { vInvStatus?: string; company?: string };
  datalist?: { VSTATUS: string; DSTATUSTIME: string }[];
}
const given = paramsOf('zor/views/tracking_delivery/tracking_delivery_detail');
const { vVin = '', vTjobno = '' } = given;
const info = signal<Info | null>(null);
const flag = flagOf(given.excptionFlag);

const openMap = () => openEMPWindow('zor/views/tracking_delivery/tracking_delivery_location', { vVin });

const Steps = ({ data = {}, datalist = [] }: Info) => (
  <>
    <Card>
      <Row label="VIN码：">{vVin}</Row>
      <Row label="库存状态：">{data.vInvStatus}</Row>
      {data.company && <Row label="公司">{data.company}</Row>}
    </Card>
    {datalist.length > 0 && (
      <Card title="运输状态">
        <Timeline
          now={datalist.length - 1}
          of={datalist.map(({ VSTATUS, DSTATUSTIME }) => ({
            name: VSTATUS,
            time: (
              <>
                <Icon icon={Clock} small /> {DSTATUSTIME}
              </>
            ),
          }))}
        />
      </Card>
    )}
  </>
);

screen('zor/views/tracking_delivery/tracking_delivery_detail', {
  settings: zorSettings,
  async initLoading() {
    if (!vVin || !vTjobno) return;
    const vCompanyid = GetZORUserInfo()?.userinfo?.companyid ?? '';
    const answer = await call('/TrackingDelivery/GetShipmentInfo', { vVin, vCompanyid, vTjobno }, { failure });
    if (answer.ok) info.value = answer.reply;
  },
  view: () => (
    <Page title="发运状态">
      <Card>
        <Row label="运输地图" onTap={openMap}>
          <Tag kind={flag.kind}>
            <Icon icon={MapIcon} small />
            &nbsp;{flag.text}
          </Tag>
        </Row>
      </Card>
      {info.value && <Steps {...info.value} />}
    </Page>
  ),
});
