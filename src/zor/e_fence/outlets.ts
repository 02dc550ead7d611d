import { signal } from '@preact/signals';
import type { Point } from '../../common/coordinates';
import { forMap, located } from '../../common/location';
import { countryView, type View } from '../../common/map/overlays';
import { call } from '../../common/requests';
import { asReceived } from '../../common/services';
import { type Entry, entriesOf } from '../../common/ui/entries';
import { tellUser } from '../../common/ui/message_box';
import type { OutletRecord } from './services';

type Outlet = OutletRecord & Entry;

/**
 * The outlets of a network, "0" service or "1" sales, one of them at a time, and the map that shows it. `onCountry` runs
 * when the map turns to the whole country.
 */
export function makeOutlets(network: string, onCountry = () => {}) {
  let known: Outlet[] = [];
  const chosen = signal<Outlet | null>(null);
  const view = signal<View>(countryView);
  /** Shows the whole country when there is no position to show. */
  function showCountry() {
    view.value = countryView;
    onCountry();
  }

  /** The outlets to choose from. They are read again as long as the list is empty. */
  async function entries(): Promise<Outlet[] | null | undefined> {
    if (known.length) return known;
    const answer = await call('/SysCommon/GetAllBranchList', { vBranchType: network });
    if (!answer.ok) return undefined;
    // An outlet's fields go back to the service as they were received.
    known = entriesOf(answer.reply.datalist?.map(asReceived), 'VBRANCHID', 'VBRANCHNAMELONG');
    if (known.length) return known;
    tellUser('未查询到服务站/经销商列表！');
    return null;
  }
  return {
    chosen,
    entries,
    view,
    showCountry,
    goTo(at: Point | null) {
      if (at) view.value = { at, zoom: 16 };
    },
    /** Begins with the first outlet. False when there is none. */
    async start(): Promise<boolean> {
      chosen.value = (await entries())?.[0] ?? null;
      return !!chosen.value;
    },
    /** The phone's position; null when it can't be found, or when the user has chosen another outlet meanwhile. */
    async locate(): Promise<Point | null> {
      const asked = chosen.peek();
      const found = await located(forMap);
      if (asked !== chosen.peek()) return null;
      if (found.ok) return found.point;
      // @outside Without the permission to locate, the map stays where it is.
      if (found.end !== 'denied') showCountry();
      return null;
    },
  };
}
