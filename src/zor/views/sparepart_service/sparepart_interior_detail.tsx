/** How far an urgent transfer has come; its stages open what is known of them. */
import { screen } from '../../../common/screen';
import { Card, Page, Row } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import type { Stage } from '../../sparepart_service/services';
import { makeTrack, Stages } from '../../sparepart_service/track';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_interior_detail': { params: { vBillNo: string } };
  }
}

const { vBillNo = '' } = paramsOf('zor/views/sparepart_service/sparepart_interior_detail');
const track = makeTrack(vBillNo);

const records = 'zor/views/sparepart_service/sparepart_in_detail';
const shipments = 'zor/views/sparepart_service/sparepart_out_detail';
const details: Record<string, typeof records | typeof shipments> = {
  '01': records,
  '02': records,
  '03': records,
  '04': records,
  '05': shipments,
  '06': shipments,
};
function opens({ vStatus = '', vStatusName = '', nClickFlag }: Stage) {
  const detail = details[vStatus];
  if (!detail || nClickFlag !== '1') return undefined;
  return () => openEMPWindow(detail, { vBillNo, vStatusName, vSubType: vStatus });
}

screen('zor/views/sparepart_service/sparepart_interior_detail', {
  settings: zorSettings,
  initLoading: track.load,
  view: () => (
    <Page title="订单跟踪">
      <Card>
        <Row label="订单号">{vBillNo}</Row>
      </Card>
      <Card>
        <Stages of={track} opens={opens} />
      </Card>
    </Page>
  ),
});
