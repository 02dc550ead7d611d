import type { Point } from '../../common/coordinates';
import { pointOf, routeBetween } from '../../common/map/places';
import { phone } from '../../common/phone';
import type { TraceEvent } from './services';

export interface TracePlace {
  at: Point;
  name: string;
  day: string;
}

/** Milliseconds that the look-up takes at least, so that its mask doesn't flash. */
const atLeast = 400;

/** Where a parcel has been, in the order of its trace. Events in a row at the same place count as one. */
export async function placesOf(trace: readonly TraceEvent[]): Promise<TracePlace[]> {
  const stops = trace
    .filter(({ ACCEPTADDRESS }) => ACCEPTADDRESS)
    .filter(({ ACCEPTADDRESS }, at, all) => ACCEPTADDRESS !== all[at - 1]?.ACCEPTADDRESS);
  const look = async ({ ACCEPTADDRESS = '', ACCEPTTIME = '' }: TraceEvent) => {
    const names = ACCEPTADDRESS.split('/');
    const name = names.at(-1)!;
    const at = await pointOf(name, names[0]);
    if (!at) phone.dialogs.toast(`${name}未解析到结果!`);
    return at && { at, name, day: ACCEPTTIME.slice(0, 10) };
  };
  const wait = new Promise((go) => setTimeout(go, atLeast));
  const found = await Promise.all(stops.map(look));
  await wait;
  return found.filter((place) => place !== null);
}

/** The map service takes at most five places between the two ends of a route. */
const most = 5;

/** The roads through all places, in one or more lines; nothing when there is no such way. */
export async function routeThrough(places: readonly Point[]): Promise<Point[][] | null> {
  if (!places.length) return null;
  const parts: Promise<Point[] | null>[] = [];
  // A single place is asked for too: without a route, its label would not be shown.
  for (let at = 0; at === 0 || at < places.length - 1; at += most + 1) {
    const end = Math.min(at + most + 1, places.length - 1);
    parts.push(routeBetween(places[at]!, places[end]!, { straight: true, through: places.slice(at + 1, end) }));
  }
  const lines = await Promise.all(parts);
  return lines.every((line) => line !== null) ? lines : null;
}
