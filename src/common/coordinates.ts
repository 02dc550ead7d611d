import gcoord from 'gcoord';

/** A point in the map's own coordinates (BD-09), as all services keep them. */
export interface Point {
  lng: number;
  lat: number;
}
/** Satellites speak WGS-84; outlines and most map pictures lie in GCJ-02. */
export type System = 'WGS84' | 'GCJ02' | 'BD09';

export function convert({ lng, lat }: Point, from: System, to: System): Point {
  const [x, y] = gcoord.transform([lng, lat], gcoord[from], gcoord[to]);
  return { lng: x!, lat: y! };
}

/** Coordinates as services give them: numbers or texts. Nothing where there is no position. */
export function pointAt(lng: unknown, lat: unknown): Point | null {
  const point = { lng: Number(lng || Number.NaN), lat: Number(lat || Number.NaN) };
  return Number.isFinite(point.lng) && Number.isFinite(point.lat) ? point : null;
}
