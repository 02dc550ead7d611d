/*
 * Answers the map screens for outlets and the fences around them. `places` joins the outlets with
 * extra shops, and `fences` maps a place object to its fence, so a lookup first finds the place by
 * code and then uses that very object. Saving does one of two things: a place without a fence gets
 * one at once, while an existing fence stays and a request goes into `changes`. Both collections
 * live in memory, so later requests see what was saved.
 */
import { type Answers, done, refused, type Session } from '../server';
import { ago, dayAgo } from '../world';
import { provinces, placeOf as regionsOf } from '../zuv/regions';
import { isAskedFor, metres, now, operatorOf, outlets, type Place, type Point, vehicles } from './story';

/** The fences around the outlets, and the changes that somebody has asked for. */

interface Fence {
  id: string;
  /** 0: a circle; 1: a polygon with the corners `geofence`. */
  fenceType: number;
  center: string;
  radius: number;
  /**
   * The corners as JSON text, or null for a circle.
   */
  geofence: string | null;
  time: string;
}
interface Change {
  /** A code of the dictionary "FENCECHANGEAPPLYSTATE". */
  state: '20' | '30' | '40';
  outlet: Place;
  /** The old centre, and the new one. */
  before: string;
  after: string;
  reason: string;
  by: string;
  at: string;
}

/** Every dealer also has a shop in the country, which no other service knows. */
const shops = outlets
  .filter(({ name }) => name.endsWith('一部'))
  .map((outlet) => ({
    ...outlet,
    id: `${outlet.dealer!.id}4`,
    code: `${outlet.dealer!.code}04`,
    name: `${outlet.dealer!.name}县城店`,
    lng: outlet.lng - 0.3,
  }));
/**
 * Must hold the outlet objects themselves, not copies, because `fences` is keyed by identity. The
 * shops are new objects and start without a fence.
 */
const places: Place[] = [...outlets, ...shops];

const textOf = ({ lng, lat }: Point) => `${lng.toFixed(6)},${lat.toFixed(6)}`;
/**
 * The corners run anticlockwise from the south-west, and the first is not repeated at the end. The
 * uneven offsets make the shape differ from a rectangle.
 */
const corners = ({ lng, lat }: Place) =>
  JSON.stringify([
    [lng - 0.004, lat - 0.002],
    [lng + 0.005, lat - 0.003],
    [lng + 0.004, lat + 0.004],
    [lng - 0.003, lat + 0.003],
  ]);
/** Every dealer's second outlet has no fence yet. One fence is a polygon, not a circle. */
const fences = new Map<Place, Fence>(
  outlets.flatMap((outlet, at) => {
    // Skips the positions 1, 4, 7 and so on; `flatMap` drops the empty array. The fence below is
    // wrapped twice because `flatMap` removes one level and the Map needs a pair.
    if (at % 3 === 1) return [];
    const isPolygon = at === 2;
    const fence = {
      id: String(7001 + at),
      center: textOf(outlet),
      radius: 400,
      time: ago(90 + at),
      fenceType: isPolygon ? 1 : 0,
      geofence: isPolygon ? corners(outlet) : null,
    };
    return [[outlet, fence]];
  }),
);
const changes: Change[] = (['20', '20', '30', '40', '20'] as const).map((state, at) => {
  // Takes the outlets 0, 3, 6, 9 and 12, so there must be at least 13. Multiples of 3 are never
  // skipped above, so each of these outlets has a fence to change.
  const outlet = outlets[at * 3]!;
  // One outlet moves to another city.
  const isFar = at === 1;
  return {
    state,
    outlet,
    before: textOf(outlet),
    after: textOf({ lng: outlet.lng + (isFar ? -0.95 : 0.012), lat: outlet.lat + 0.006 }),
    reason: isFar ? '网点迁往潍坊' : ['停车场搬迁至东侧新址', '围栏未覆盖交车区'][at % 2]!,
    by: ['王建国', '赵海峰'][at % 2]!,
    at: ago(2 + at * 3),
  };
});

/** A dealer sees his own outlets, the maker everybody's. */
function outletsFor(type: unknown, { query }: Session) {
  const dealer = operatorOf(query.get('tdsuserid'))?.dealer;
  // Dealers are compared by identity, which works for the shops too, since their copies keep the
  // same dealer object. A user without a dealer, or an unknown one, gets the outlets of all
  // dealers.
  return places.filter((outlet) => outlet.sells === (String(type) === '1') && (!dealer || outlet.dealer === dealer));
}
const outletRow = ({ id, code, name, dealer }: Place) => {
  const { id: DEALERID, code: DEALERCODE, name: DEALERNAME, province, city } = dealer!;
  const [inProvince, inCity] = regionsOf(dealer!);
  return {
    VBRANCHID: id,
    VBRANCH: code,
    VBRANCHNAMELONG: name,
    VBRANCHPROVINCE: province,
    VBRANCHCITY: city,
    VBRANCHPROVINCEID: inProvince?.value,
    VBRANCHCITYID: inCity?.value,
    DEALERID,
    DEALERCODE,
    DEALERNAME,
    VDEALERPROVINCE: province,
    VDEALERCITY: city,
    VDEALERPROVINCEID: inProvince?.value,
    VDEALERCITYID: inCity?.value,
  };
};
const fenceOf = (code: unknown) => {
  const outlet = places.find((one) => one.code === code);
  const fence = outlet && fences.get(outlet);
  // An unknown place and one without a fence look alike to the client: neither field is sent.
  if (!outlet || !fence) return {};
  const { time: efenceTime, ...shape } = fence;
  const dealer = outlet.dealer!;
  const efenceInfo = {
    ...shape,
    loginCode: dealer.code,
    loginName: dealer.name,
    province: dealer.province,
    city: dealer.city,
    networkCode: outlet.code,
    networkName: outlet.name,
    fenceName: `${outlet.name}围栏`,
    serviceType: outlet.sells ? '1' : '0',
    fenceModel: 0,
    stopFlag: 0,
  };
  return { efenceInfo, efenceTime };
};

const plates = ['鲁A', '冀A', '豫A', '苏C'];

export default {
  zor: {
    '/SysCommon/GetAllBranchList': ({ vBranchType }, session) =>
      done(null, outletsFor(vBranchType, session).map(outletRow)),
    '/SysCommon/GetProvinceCityList': () => done(null, provinces),
    '/SysCommon/GetEfenceInfo': ({ networkCode }) => done(fenceOf(networkCode)),
    '/SysCommon/GetEfenceInfoForVehicle': ({ networkCode }) => {
      const outlet = places.find((one) => one.code === networkCode)!;
      // The vehicles near the outlet stand for sold ones that come back to be serviced.
      const near = vehicles.filter((vehicle) => metres(vehicle, outlet) < 6000).slice(0, 14);
      // Of at most 14 vehicles, those at 5 and 11 are marked with `vShow` "0". Vehicle 5 is moved
      // by 0.0055 in longitude and by 0.0009 in latitude.
      return done(
        fenceOf(networkCode),
        near.map(({ vin, model, lng, lat }, at) => ({
          vShow: at % 6 === 5 ? '0' : '1',
          // They stand close together, so they are moved apart.
          vLng: lng + at * 0.0011,
          vLat: lat - (at % 4) * 0.0009,
          vVIN: vin,
          vLicence: `${plates[at % 4]}${31207 + at * 917}`,
          vSeriesName: model.series,
          dBuyTime: dayAgo(200 + at * 31),
        })),
      );
    },
    '/SysCommon/SaveEfenceInfo': (fence, { query }) => {
      const outlet = places.find(({ code }) => code === fence.networkCode);
      if (!outlet) return refused('未找到该网点！');
      // Written as a negation so that a missing radius or one that is not a number is refused as
      // well as 0.
      if (!(fence.radius > 0)) return refused('围栏半径无效！');
      const { center, radius, vReason: reason } = fence;
      const old = fences.get(outlet);
      // Without an id the client takes the place for one that has no fence yet. Going on would
      // file a change request where a new fence was meant.
      if (old && !fence.id) return refused('该网点已有围栏，请重新加载！');
      if (!old) {
        // The map only grows, so each new fence gets a higher number: with 8 fences the next id is
        // 8008.
        const id = String(8000 + fences.size);
        const time = now();
        fences.set(outlet, { id, fenceType: 0, center, radius, geofence: null, time });
        return done({ efenceID: id, efenceTime: time });
      }
      // A fence that exists stays as it is until the change has been reviewed.
      const by = operatorOf(query.get('tdsuserid'))?.name ?? '';
      // Put in front, so that the newest request comes first. The answer repeats the old id and
      // time, because the fence itself has not changed.
      changes.unshift({ state: '20', outlet, before: old.center, after: center, reason, by, at: now() });
      return done({ efenceID: old.id, efenceTime: old.time });
    },
    '/SysCommon/GetEfenceChangeList': ({ vStatus, vBeginDate, vEndDate, dealerId }) =>
      done(
        null,
        changes
          .filter(({ state, at }) => state === vStatus && at.slice(0, 10) >= vBeginDate && at.slice(0, 10) <= vEndDate)
          .filter(({ outlet }) => isAskedFor(outlet.dealer!, dealerId))
          .map(({ outlet, before, after, reason, by, at }) => ({
            VBRANCHNAMESHORT: outlet.name,
            VCENTER: before,
            VUPDATECENTER: after,
            VREASON: reason,
            VAPPLYNAME: by,
            DAPPLYTIME: at.slice(0, 16),
          })),
      ),
  },
} satisfies Answers;
