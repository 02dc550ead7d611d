/** Where a checked vehicle stands, and how far around the place under check it may stand. */
import { computed, signal } from '@preact/signals';
import { cornersAround, pointAt } from '../../../common/coordinates';
import { MapView } from '../../../common/map/map';
import type { Overlay, View } from '../../../common/map/overlays';
import { Place } from '../../../common/map/place';
import { screen } from '../../../common/screen';
import { Code, Page, Row } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { StateTag } from '../../car_check/vehicle';
import { vehicleMark } from '../../vehicle_mark';
import { zorSettings } from '../../zor_app_settings';

interface VehicleInfo {
  /** The middle of the place, and the metres around it. */
  vLngCenter: string;
  vLatCenter: string;
  vRadius: string;
  vCheckTitle: string;
  vVin: string;
  vFlag: string;
  vInfo: string;
  vLng: string;
  vLat: string;
  vTime: string;
}
declare module '../../../common/windows' {
  interface Screens {
    'zor/views/car_check/check_vehicle_location': { params: { vehicleInfo: VehicleInfo } };
  }
}

const { vehicleInfo = {} as Partial<VehicleInfo> } = paramsOf('zor/views/car_check/check_vehicle_location');
const { vFlag, vInfo, vLng, vLat } = vehicleInfo;
const centre = pointAt(vehicleInfo.vLngCenter, vehicleInfo.vLatCenter);
const vehicle = pointAt(vLng, vLat);
const bad = vFlag === '1';

const radius = Number(vehicleInfo.vRadius) || 0;
const view = signal<View>(
  bad && centre && vehicle
    ? { fit: [...cornersAround(centre, radius), vehicle] }
    : { at: centre ?? vehicle ?? { lng: 104.2, lat: 36.6 }, zoom: 10 },
);
const overlays = computed<Overlay[]>(() => [
  ...(centre ? [{ circle: centre, radius, colour: 'var(--brand)', width: 1, fill: 0.15 }] : []),
  ...(centre ? [{ marker: centre, name: vehicleInfo.vCheckTitle }] : []),
  ...(vehicle ? [{ ...vehicleMark(bad), marker: vehicle, name: vehicleInfo.vVin }] : []),
]);

screen('zor/views/car_check/check_vehicle_location', {
  settings: zorSettings,
  view: () => (
    <Page title={<Code>{vehicleInfo.vVin}</Code>}>
      <Row label="盘点地点">{vehicleInfo.vCheckTitle}</Row>
      <Row label="状态">
        <StateTag bad={bad} /> {bad ? vInfo : '车辆位置未超出中心点半径范围20KM'}
      </Row>
      {vehicle && (
        <Row label="车辆位置">
          <Place lng={vLng} lat={vLat} unknown="" />
        </Row>
      )}
      {vehicleInfo.vTime && <Row label="更新时间">{vehicleInfo.vTime}</Row>}
      <MapView view={view} overlays={overlays} />
    </Page>
  ),
});
