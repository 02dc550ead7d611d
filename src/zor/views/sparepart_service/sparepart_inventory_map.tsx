/** A map of the warehouses that hold a spare part, each with its quantity. */
import '../../sparepart_service/stock.css';
import { signal } from '@preact/signals';
import { Package } from 'lucide-preact';
import { pointAt } from '../../../common/coordinates';
import { MapView } from '../../../common/map/map';
import { countryView, type Overlay, type View } from '../../../common/map/overlays';
import { screen } from '../../../common/screen';
import { withMask } from '../../../common/ui/mask';
import { Icon, Page } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import type { StockPlace } from '../../sparepart_service/services';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/sparepart_service/sparepart_inventory_map': { params: { mapList: StockPlace[] } };
  }
}

const { mapList = [] } = paramsOf('zor/views/sparepart_service/sparepart_inventory_map');
const places = mapList.flatMap(({ VLNG, VLAT, NCOUNT }) => {
  const at = pointAt(VLNG, VLAT);
  // Where no part is left, or the count is missing, the marker has no number.
  return at ? [{ at, count: Number(NCOUNT) || '' }] : [];
});
const middle = (axis: 'lng' | 'lat') => {
  const all = places.map(({ at }) => at[axis]);
  return (Math.min(...all) + Math.max(...all)) / 2;
};
const view = signal<View>(places.length ? { at: { lng: middle('lng'), lat: middle('lat') }, zoom: 5 } : countryView);
const overlays = signal<Overlay[]>(
  places.map(({ at, count }) => ({
    marker: at,
    anchor: [10, 40],
    children: (
      <div class="stock-marker">
        <b>{count}</b>
        <Icon icon={Package} />
      </div>
    ),
  })),
);

screen('zor/views/sparepart_service/sparepart_inventory_map', {
  // The mask covers the page while the map's code loads. If that fails, the map itself says so.
  initLoading: () =>
    withMask(
      import('../../../common/map/draw').catch(() => {}),
      '加载中...',
    ),
  view: () => (
    <Page title="库存分布">
      <MapView view={view} overlays={overlays} />
    </Page>
  ),
});
