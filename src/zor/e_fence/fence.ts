import { type Point, pointAt } from '../../common/coordinates';
import type { Overlay } from '../../common/map/overlays';
import { call } from '../../common/requests';
import { tellUser } from '../../common/ui/message_box';
import { type Entry, entriesOf } from '../../common/widgets/entries';

/** The outlets of dealers and service stations, and the fences around them. */

/** An outlet, and the dealer or service station that owns it. */
export interface Outlet {
  VBRANCHID: string;
  VBRANCH: string;
  VBRANCHNAMELONG: string;
  VBRANCHPROVINCE: string;
  VBRANCHCITY: string;
  VBRANCHPROVINCEID: string;
  VBRANCHCITYID: string;
  DEALERID: string;
  DEALERCODE: string;
  DEALERNAME: string;
  VDEALERPROVINCE: string;
  VDEALERCITY: string;
  VDEALERPROVINCEID: string;
  VDEALERCITYID: string;
}

/** The outlets of a network: "0" service, "1" sales. None when there are none to be had, which has been shown. */
export async function GetAllBranchList(vBranchType: unknown): Promise<(Outlet & Entry)[]> {
  const answer = await call<{ datalist: Outlet[] }>('/SysCommon/GetAllBranchList', { vBranchType });
  if (!answer.ok) return [];
  const found = entriesOf<Outlet>(answer.reply.datalist, 'VBRANCHID', 'VBRANCHNAMELONG');
  if (!found.length) tellUser('未查询到服务站/经销商列表！');
  return found;
}

/** A fence as the service keeps it. */
export interface FenceRecord {
  id: string | number | null;
  fenceName: string;
  /** 0: a circle. */
  fenceType: number | string;
  serviceType: string;
  fenceModel: number | string;
  stopFlag: number | string;
  /** "longitude,latitude". */
  center: string;
  radius: number | string;
  /** The corners of a polygon: a JSON list of pairs. */
  geofence: string | null;
  city: string;
}
export interface Shape {
  centre: Point | null;
  /** In metres. */
  radius: number;
  /** The corners, when it is no circle. */
  corners: Point[];
}

/** "longitude,latitude" */
export function pointIn(text: string | null | undefined): Point | null {
  const [lng, lat] = (text ?? '').split(',');
  return pointAt(lng, lat);
}

export function shapeOf({ center, radius, fenceType, geofence }: FenceRecord): Shape {
  const corners = Number(fenceType) === 0 ? [] : cornersIn(geofence);
  return { centre: pointIn(center), radius: Number.parseInt(String(radius), 10) || 0, corners };
}
function cornersIn(text: string | null): Point[] {
  try {
    const pairs = JSON.parse(text || '[]') as [unknown, unknown][];
    return pairs.map(([lng, lat]) => pointAt(lng, lat)).filter((point) => point !== null);
  } catch {
    return [];
  }
}
/** Where the map goes to show a fence. */
export const middleOf = ({ centre, corners }: Shape) => corners[0] ?? centre;

const line = { width: 1, colour: '#5192fd', fill: 0.17 };
export function drawn({ centre, radius, corners }: Shape): Overlay[] {
  if (corners.length) return [{ polygon: [corners], ...line }];
  return centre ? [{ circle: centre, radius, ...line }, { marker: centre }] : [];
}
