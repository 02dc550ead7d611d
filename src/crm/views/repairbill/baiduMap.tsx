/** The way to a vehicle that has broken down, for the technician who is out: the map follows him there. */
import './baiduMap.css';
import { computed, signal } from '@preact/signals';
import { Truck } from 'lucide-preact';
import { type Point, pointAt } from '../../../common/coordinates';
import { located } from '../../../common/location';
import { MapView } from '../../../common/map/map';
import { countryView, type Overlay, type View } from '../../../common/map/overlays';
import { screen } from '../../../common/screen';
import { withMask } from '../../../common/ui/mask';
import { Button, Icon, Page } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { crmSettings } from '../../crm_app_settings';
import { MenuType } from '../../repairbill/bill';
import { faultMarker, startMarker, wayBetween } from '../../rescue/way';

declare module '../../../common/windows' {
  interface Screens {
    'crm/views/repairbill/baiduMap': {
      /** Where the rescue set off (1) and where the vehicle stands (2), in the map's coordinates; 0: not known. */
      params: Record<'lngP1' | 'latP1' | 'lngP2' | 'latP2', string | number> & { vBillNo: string };
    };
  }
}

const { vBillNo = '', ...given } = paramsOf('crm/views/repairbill/baiduMap');
/**
 * @outside The points are cut: ten characters of a longitude ("117.123456") and nine of a latitude ("36.123456") keep six
 * digits behind the point, which is exact to about ten centimetres.
 */
const cut = (value: unknown, length: number) => String(value ?? '').slice(0, length);
const start = pointAt(cut(given.lngP1, 10), cut(given.latP1, 9));
const fault = pointAt(cut(given.lngP2, 10), cut(given.latP2, 9));

const view = signal<View>(countryView);
const way = signal<Overlay[]>([]);
/** Where the technician is. */
const own = signal<Point>();
const overlays = computed((): Overlay[] => {
  if (!own.value) return way.value;
  const truck = (
    <span class="rescuer">
      <Icon icon={Truck} small />
    </span>
  );
  // The middle of the truck's circle stands on the point.
  return [...way.value, { marker: own.value, name: '当前位置', anchor: [17, 17], children: truck }];
});

/** How often the technician is located, in milliseconds. */
const period = 20000;
/** The zoom level for a single point. */
const near = 16;

async function follow() {
  const silent = { text: '', show: 'silent' } as const;
  const place = await located({
    mask: '',
    permission: false,
    noFix: silent,
    notConverted: silent,
    // Each locating ends before the next one begins.
    limit: period - 1000,
  });
  if (!place.ok) return;
  // Only the first place zooms in. Afterwards the map moves, and keeps the zoom that the user has chosen.
  view.value = { at: place.point, zoom: own.peek() ? undefined : near };
  own.value = place.point;
}

async function draw() {
  const known = start ?? fault;
  if (start && fault) {
    const drawn = await withMask(wayBetween(start, fault), '地图加载中..');
    way.value = drawn.overlays;
    view.value = { fit: drawn.fit };
  } else if (known) {
    way.value = [start ? startMarker(start) : faultMarker(known)];
    view.value = { at: known, zoom: near };
  } else await follow();
}

const arrive = () =>
  openEMPWindow('crm/views/repairbill/repairmanagetab', { vBillNo, vRepairStop: false, vMenuType: MenuType.rescue });

screen('crm/views/repairbill/baiduMap', {
  settings: crmSettings,
  initLoading() {
    setInterval(follow, period);
    return draw();
  },
  view: () => (
    <Page
      title="救援路径"
      foot={
        <Button kind="main" onTap={arrive}>
          到达故障点
        </Button>
      }
    >
      <MapView view={view} overlays={overlays} />
    </Page>
  ),
});
