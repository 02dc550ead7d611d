import { afterEach, expect, test, vi } from 'vitest';
import { done, open } from '../../../../test/driver';
import { fake } from '../../../../test/phone';
import { build } from '../../../common/build_settings';
import { placesOf, routeThrough } from '../../sparepart_service/trace';

afterEach(() => {
  build.services.map = '';
  vi.restoreAllMocks();
});
const event = (ACCEPTADDRESS: string, at = 0) => ({ ACCEPTADDRESS, ACCEPTTIME: `2026-05-0${at + 1} 08:00:00` });

/** A map service that knows all places but X, and any way. */
function mapService() {
  build.services.map = 'https://maps.example.com';
  const asked: string[] = [];
  vi.spyOn(fake.phone.http, 'request').mockImplementation(async ({ address }) => {
    const { searchParams: query } = new URL(address);
    const name = query.get('address');
    asked.push(name ? `${name} in ${query.get('city')}` : `${query.get('origin')} ${query.get('waypoints')}`);
    // The first place asked for is the last to be found.
    await new Promise((go) => setTimeout(go, 10 / asked.length));
    const result = name
      ? { location: { lng: 100 + name.charCodeAt(0), lat: 30 } }
      : { routes: [{ steps: [{ path: '165,30;166,30' }] }] };
    return { status: 200, text: JSON.stringify({ status: name === 'X' ? 1 : 0, result }) };
  });
  return asked;
}

test.each([
  [['A', 'A', 'B/C', '', 'B/C'], ['A in A', 'C in B'], ['A', 'C'], []],
  [['A', '', 'A'], ['A in A'], ['A'], []],
  [['B/X', 'A'], ['X in B', 'A in A'], ['A'], ['X未解析到结果!']],
  [[''], [], [], []],
])('the events at %j are looked up as %j', async (addresses, wanted, found, toasts) => {
  const asked = mapService();
  const places = await placesOf(addresses.map((address, at) => event(address, at)));
  expect([asked, places.map(({ name }) => name), fake.toasts]).toEqual([wanted, found, toasts]);
});

test('the way leads through all places, of which the service takes five at a time', async () => {
  const asked = mapService();
  const points = Array.from({ length: 8 }, (_, at) => ({ lng: at, lat: 30 }));
  expect(await routeThrough(points)).toHaveLength(2);
  expect(asked).toEqual(['30,0 30,1|30,2|30,3|30,4|30,5', '30,6 null']);
});

test('without places there is no way', async () => {
  expect(await routeThrough([])).toBeNull();
});

test('a parcel on the map: each place with its day', async () => {
  const rows = [event('江苏省/徐州市'), event('江苏省/徐州市', 1), event('山东省/济南市', 2)];
  const path = '/SparepartService/GetExpressTraceDetail';
  const params = { vExpressType: '01', vExpressNO: 'E1' };
  const page = await open(
    'zor/views/sparepart_service/sparepart_urgency_detail',
    { [path]: done(null, rows) },
    { params },
  );
  // The places are looked up after the page has opened.
  await page.wait();
  expect(page.sent(path)).toEqual([params]);
  const labels = [...document.querySelectorAll('.trace-label')].map((label) => label.textContent);
  expect(labels).toEqual(['徐州市2026-05-01', '济南市2026-05-03']);
});
