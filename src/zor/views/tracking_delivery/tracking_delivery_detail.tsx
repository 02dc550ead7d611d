/** How far one shipment has come, step by step. */
import { Clock, MapIcon } from 'lucide-preact';
import { GetZORUserInfo } from '../../../common/module_users';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import type { ReplyTo } from '../../../common/services';
import { Card, Icon, Page, Row, Tag } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { Timeline } from '../../../common/ui/timeline';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { failure, flagOf } from '../../tracking_delivery/shipment';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/tracking_delivery/tracking_delivery_detail': {
      params: {
        vVin: string;
        vTjobno: string;
        /** @outside */
        excptionFlag: string;
      };
    };
  }
}

const { vVin = '', vTjobno = '', excptionFlag } = paramsOf('zor/views/tracking_delivery/tracking_delivery_detail');
const info = makeReading(async () => {
  const vCompanyid = GetZORUserInfo()?.userinfo.companyid ?? '';
  const answer = await call('/TrackingDelivery/GetShipmentInfo', { vVin, vCompanyid, vTjobno }, { failure });
  return answer.ok && answer.reply;
});
const isKnown = vVin !== '' && vTjobno !== '';
const flag = flagOf(excptionFlag);

const openMap = () => openEMPWindow('zor/views/tracking_delivery/tracking_delivery_location', { vVin });

const Steps = ({ data = {}, datalist = [] }: ReplyTo<'/TrackingDelivery/GetShipmentInfo'>) => (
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
  initLoading: () => isKnown && info.load(),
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
      {isKnown && <Read of={info}>{(reply) => <Steps {...reply} />}</Read>}
    </Page>
  ),
});
