import { signal } from '@preact/signals';
import { LocateFixed } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { type Point, pointAt } from '../../common/coordinates';
import { forMap, located } from '../../common/location';
import { MapView } from '../../common/map/map';
import { countryView, type Overlay, type View } from '../../common/map/overlays';
import { addressAt, addressText } from '../../common/map/places';
import { phone } from '../../common/phone';
import { type CallOptions, call, showFailure } from '../../common/requests';
import type { Told } from '../../common/services';
import { askUser, tellUser } from '../../common/ui/message_box';
import { Button, IconButton, Page, Row } from '../../common/ui/pieces';
import { findIn, newStamp, submit } from '../../common/ui/submit';
import type { Warehouse } from '../services';
import type { Centre } from './services';

export type ChosenWarehouse = Pick<Warehouse, 'WHID' | 'WHCODE' | 'WHNAME'>;
export interface CentrePlace {
  id: string;
  code: string;
  name: string;
}
interface Given {
  place: () => CentrePlace;
  vUserName: string;
  /** "0": a conversion warehouse, "1": a dealer's outlet. */
  vSign: '0' | '1';
  /** The messages when no place is known, and when the place's point can't be changed. */
  noPlace: string;
  locked: string;
  /** An extra message when the user has not allowed the app to locate the phone. The phone itself shows one too. */
  denied?: string;
}
/** Positions are compared by five decimals, as the service may round them. */
const rounded = (degrees: unknown) => Number(degrees).toFixed(5);
/** What is known of a place's centre, if it has one. */
const centreOf = (entered?: Told<Centre>) => ({
  isOpen: !entered || entered.VCHANGECODE === '1',
  lng: rounded(entered?.VLNG),
  lat: rounded(entered?.VLAT),
});
/** The switch for locating has another name on each kind of phone. */
const switchedOff = { ANDROID: '请手动开启GPS', IOS: '请手动开启定位服务' };

/** The centre of a place, taken once from where its keeper stands. Only the service can open it for another entry. */
export function makeCentrePoint({ place, vUserName, vSign, noPlace, locked, denied }: Given) {
  const view = signal<View>(countryView);
  const overlays = signal<Overlay[]>([]);
  /** A centre may be entered. */
  const isOpen = signal(true);
  /** The service has said whether the place has a centre. */
  let isKnown = false;
  /** The position that the button would send. */
  let found: Point | null = null;
  let region = { province: '', city: '' };
  /** Where the point on the map lies, in words. */
  const address = signal('');
  let question = 0;

  function clear() {
    found = null;
    region = { province: '', city: '' };
    address.value = '';
    overlays.value = [];
  }
  async function show(at: Point) {
    const own = question;
    overlays.value = [{ marker: at, name: '中心点' }];
    view.value = { at, zoom: 16 };
    const parts = await addressAt(at);
    if (!parts || own !== question) return;
    region = parts;
    address.value = addressText(parts);
  }

  async function locate() {
    const own = ++question;
    clear();
    if (await phone.locator.isSwitchedOff()) return phone.dialogs.toast(switchedOff[phone.device.platform]);
    const answer = await located(forMap);
    if (own !== question) return;
    if (!answer.ok) {
      // @outside If the user has not allowed the app to locate the phone, the map stays where it is.
      if (answer.end !== 'denied') view.value = countryView;
      else if (denied) phone.dialogs.toast(denied);
      return;
    }
    found = answer.point;
    return show(found);
  }

  const ask = (vId: string, options: CallOptions) => call('/SysCommon/getCenterPoint', { vId }, options);

  async function load() {
    const own = ++question;
    isKnown = false;
    clear();
    const { id: vId } = place();
    if (!vId) return;
    const failure = () => showFailure('获取中心点信息失败，请检查当前网络！');
    const answer = await ask(vId, { failure });
    if (!answer.ok || own !== question) return;
    isKnown = true;
    const entered = answer.reply.datalist?.[0];
    isOpen.value = centreOf(entered).isOpen;
    if (!isOpen.value) {
      const at = pointAt(entered?.VLNG, entered?.VLAT);
      if (at) show(at);
      return;
    }
    // @outside Who enters a place's first point gets no such advice.
    if (entered && phone.device.network() === 'wifi')
      await tellUser('当前网络状态为无线网络，建议关闭WIFI切换到移动网络');
    if (own === question) return locate();
  }

  const again = () => (isKnown || !place().id ? locate() : load());

  async function enter() {
    if (!isOpen.peek()) return tellUser(locked);
    if (!found) return phone.dialogs.toast('定位失败，请重新定位！');
    const { lng: vLng, lat: vLat } = found;
    // @outside The user is asked first, even if the checks then find that no place is known.
    if (!(await askUser('录入成功后，不允许再次修改，是否确定录入？'))) return;
    const { id: vId, code: vCode, name: vName } = place();
    const { province: vProvinceName, city: vCityName } = region;
    const data = { vUserName, vId, vCode, vName, vLng, vLat, vSign, vProvinceName, vCityName };
    return submit({
      checks: [[!vName, noPlace]],
      post: (quiet) => call('/SysCommon/insertCenterPoint', data, quiet),
      of: vId,
      // A stored point closes the place to further entries, so `isOpen` serves as its stamp.
      proof: newStamp(
        (quiet: CallOptions) => findIn(ask(vId, quiet), ({ datalist }) => centreOf(datalist?.[0])),
        'isOpen',
        { isOpen: true, lng: rounded(vLng), lat: rounded(vLat) },
      ),
      done: '录入成功',
      show: 'toast',
      refusal: 'box',
      after() {
        isOpen.value = false;
      },
    });
  }

  const CentrePage = ({ children }: { children: ComponentChildren }) => (
    <Page
      title="中心点录入"
      foot={
        <Button kind={isOpen.value ? 'main' : 'faint'} onTap={enter}>
          {isOpen.value ? '录入中心点' : '已录入'}
        </Button>
      }
    >
      {children}
      {address.value && <Row label="中心点位置">{address}</Row>}
      <MapView
        view={view}
        overlays={overlays}
        tools={<IconButton icon={LocateFixed} label="重新定位" onTap={again} />}
      />
    </Page>
  );
  return { load, CentrePage };
}
