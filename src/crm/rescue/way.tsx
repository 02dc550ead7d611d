import type { Point } from '../../common/coordinates';
import { type Overlay, Pin } from '../../common/map/overlays';
import { routeBetween } from '../../common/map/places';

export const startMarker = (marker: Point): Overlay => ({
  marker,
  name: '出发点',
  children: <Pin colour="var(--ok)">起</Pin>,
});
export const faultMarker = (marker: Point): Overlay => ({
  marker,
  name: '故障点',
  children: <Pin colour="var(--danger)">终</Pin>,
});

/** The way of a rescue: along the roads where somebody knows them, else as the crow flies. */
export async function wayBetween(from: Point, to: Point): Promise<{ fit: Point[]; overlays: Overlay[] }> {
  const roads = await routeBetween(from, to);
  const line = roads ?? [from, to];
  return {
    fit: line,
    overlays: [{ line, width: roads ? 6 : 3, opacity: 0.7 }, startMarker(from), faultMarker(to)],
  };
}
