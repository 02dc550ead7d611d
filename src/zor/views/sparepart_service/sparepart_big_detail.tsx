/** How far an order of bulky parts has come. */
import { signal } from '@preact/signals';
import { MapView } from '../../../common/map/map';
import { screen } from '../../../common/screen';
import { Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { firstView, MapPanel } from '../../sparepart_service/map_panel';
import { makeTrack, Stages } from '../../sparepart_service/track';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_big_detail': { params: { vBillNo: string } };
  }
}

const track = makeTrack(paramsOf('zor/views/sparepart_service/sparepart_big_detail').vBillNo);
/** @outside Nothing is drawn on this map. */
const view = signal(firstView);

screen('zor/views/sparepart_service/sparepart_big_detail', {
  settings: zorSettings,
  initLoading: track.load,
  view: () => (
    <Page title="大件跟踪">
      <MapView view={view} />
      <MapPanel label="跟踪信息">
        <Stages of={track} />
      </MapPanel>
    </Page>
  ),
});
