/** Where a courier has taken a parcel: its trace, and the way on the map. */
import '../../sparepart_service/trace.css';
import { signal } from '@preact/signals';
import { MapPin } from 'lucide-preact';
import { MapView } from '../../../common/map/map';
import type { Overlay, View } from '../../../common/map/overlays';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { hideMask, showMask } from '../../../common/ui/mask';
import { Empty, Icon, Page } from '../../../common/ui/pieces';
import { Timeline } from '../../../common/ui/timeline';
import { paramsOf } from '../../../common/windows';
import { firstView, MapPanel } from '../../sparepart_service/map_panel';
import { placesOf, routeThrough, type TraceEvent, type TracePlace } from '../../sparepart_service/trace';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_urgency_detail': {
      params: {
        vBillNo: string;
        /** "01" 百世, "02" 德邦. */
        vExpressType: string;
        vExpressNO: string;
      };
    };
  }
}

const { vExpressType, vExpressNO } = paramsOf('zor/views/sparepart_service/sparepart_urgency_detail');
const trace = signal<TraceEvent[] | null>(null);
const view = signal<View>(firstView);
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
  await new Promise((go) => setTimeout(go, 100));
  showMask('正在解析地图坐标...');
  const places = await placesOf(events).finally(hideMask);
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
  async initLoading() {
    const answer = await call('/SparepartService/GetExpressTraceDetail', { vExpressType, vExpressNO });
    if (!answer.ok) return;
    const events: TraceEvent[] = answer.reply.datalist ?? [];
    trace.value = events;
    if (events.length) await drawWay(events);
  },
  view: () => (
    <Page title="快递跟踪">
      <MapView view={view} overlays={overlays} />
      <MapPanel label="快递信息">
        {trace.value && !trace.value.length && <Empty>暂无快递信息</Empty>}
        <Timeline
          now={(trace.value?.length ?? 0) - 1}
          of={(trace.value ?? []).map(({ ACCEPTTIME, ACCEPTADDRESS, REMARK }) => ({
            name: ACCEPTADDRESS,
            time: ACCEPTTIME,
            text: REMARK,
          }))}
        />
      </MapPanel>
    </Page>
  ),
});
