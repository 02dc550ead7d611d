/** Where a courier has taken a parcel: its trace, and the way on the map. */
import '../../sparepart_service/trace.css';
import { signal } from '@preact/signals';
import { MapPin } from 'lucide-preact';
import { MapView } from '../../../common/map/map';
import type { Overlay } from '../../../common/map/overlays';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { withMask } from '../../../common/ui/mask';
import { Empty, Icon, Page } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { Timeline } from '../../../common/ui/timeline';
import { paramsOf } from '../../../common/windows';
import { firstView, MapPanel } from '../../sparepart_service/map_panel';
import type { TraceEvent } from '../../sparepart_service/services';
import { placesOf, routeThrough, type TracePlace } from '../../sparepart_service/trace';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_urgency_detail': {
      params: {
        /** @outside */
        vBillNo: string;
        /** "01" 百世, "02" 德邦. */
        vExpressType: string;
        vExpressNO: string;
      };
    };
  }
}

const { vExpressType = '', vExpressNO = '' } = paramsOf('zor/views/sparepart_service/sparepart_urgency_detail');
const trace = makeReading(
  async () => {
    const answer = await call('/SparepartService/GetExpressTraceDetail', { vExpressType, vExpressNO });
    return answer.ok && (answer.reply.datalist ?? []);
  },
  (events) => events.length && drawWay(events),
);
const view = signal(firstView);
const overlays = signal<Overlay[]>([]);

const label = ({ at, name, day }: TracePlace): Overlay => ({
  marker: at,
  anchor: [40, 37],
  children: (
    <div class="trace-label">
      <Icon icon={MapPin} small />
      <b>{name}</b>
      <small>{day}</small>
    </div>
  ),
});

async function drawWay(events: TraceEvent[]) {
  // Leaves the page time to draw the trace before the mask covers it.
  await new Promise((go) => setTimeout(go, 100));
  const places = await withMask(placesOf(events), '正在解析地图坐标...');
  const lines = await routeThrough(places.map(({ at }) => at));
  if (!lines) return;
  overlays.value = [
    ...lines.map((line) => ({ line, colour: 'var(--ok)', width: 3, opacity: 0.8 })),
    ...places.map(label),
  ];
  view.value = { fit: lines.flat() };
}

screen('zor/views/sparepart_service/sparepart_urgency_detail', {
  settings: zorSettings,
  initLoading: trace.load,
  view: () => (
    <Page title="快递跟踪">
      <MapView view={view} overlays={overlays} />
      <MapPanel label="快递信息">
        <Read of={trace}>
          {(events) =>
            events.length ? (
              <Timeline
                now={events.length - 1}
                of={events.map(({ ACCEPTTIME, ACCEPTADDRESS, REMARK }) => ({
                  name: ACCEPTADDRESS,
                  time: ACCEPTTIME,
                  text: REMARK,
                }))}
              />
            ) : (
              <Empty>暂无快递信息</Empty>
            )
          }
        </Read>
      </MapPanel>
    </Page>
  ),
});
