/** Where a checked vehicle stands, and how far around the place under check it may stand. */
import { signal } from '@preact/signals';
import { cornersAround, pointAt } from '../../../common/coordinates';
import { MapView } from '../../../common/map/map';
import { countryView, type Overlay, type View } from '../../../common/map/overlays';
import { Place } from '../../../common/map/place';
import { screen } from '../../../common/screen';
import { Code, Page, Row } from '../../../common/ui/pieces';
import { paramsOf } from '../../../common/windows';
import { ConditionTag } from '../../car_check/vehicle';
import { vehicleMark } from '../../vehicle_mark';
import { zorSettings } from '../../zor_app_settings';

interface VehicleInfo {
  /** The middle of the place, and the metres around it. */
  vLngCenter: string;
  vLatCenter: string;
  vRadius: string;
  vCheckTitle: string;
  vVin: string;
  /** "1": something is wrong with the vehicle, and `vInfo` says what. */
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
const { vCheckTitle, vVin, vInfo, vLng, vLat, vTime } = vehicleInfo;
const centre = pointAt(vehicleInfo.vLngCenter, vehicleInfo.vLatCenter);
const radius = Number(vehicleInfo.vRadius) || 0;
const vehicle = pointAt(vLng, vLat);
const bad = vehicleInfo.vFlag === '1';

/** @outside The text names 20 km, whatever the radius is. */
const inOrder = '车辆位置未超出中心点半径范围20KM';

const middle = centre ?? vehicle;
/** A vehicle with something wrong may stand far from the place: the map then shows both. */
const view = signal<View>(
  bad && centre && vehicle
    ? { fit: [...cornersAround(centre, radius), vehicle] }
    : middle
      ? { at: middle, zoom: 10 }
      : countryView,
);
const overlays = signal<Overlay[]>([
  ...(centre
    ? [
        { circle: centre, radius, colour: 'var(--brand)', width: 1, fill: 0.15 },
        { marker: centre, name: vCheckTitle },
      ]
    : []),
  ...(vehicle ? [{ ...vehicleMark(bad), marker: vehicle, name: vVin }] : []),
]);

screen('zor/views/car_check/check_vehicle_location', {
  settings: zorSettings,
  view: () => (
    <Page title={<Code>{vVin}</Code>}>
      <Row label="盘点地点">{vCheckTitle}</Row>
      <Row label="状态">
        <ConditionTag bad={bad} /> {bad ? vInfo : inOrder}
      </Row>
      {vehicle && (
        <Row label="车辆位置">
          <Place lng={vLng} lat={vLat} unknown="" />
        </Row>
      )}
      {vTime && <Row label="更新时间">{vTime}</Row>}
      <MapView view={view} overlays={overlays} />
    </Page>
  ),
});
