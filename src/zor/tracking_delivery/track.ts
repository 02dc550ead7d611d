import { serviceAddress } from '../../common/build_settings';
import { logError } from '../../common/log';
import { phone } from '../../common/phone';
import type { Sent } from '../../common/services';
import type { TrackSource } from './services';

export interface TrackPoint {
  longitude: number;
  latitude: number;
  /** In seconds. */
  loc_time: number;
  /** What the vehicle has driven in its life, in kilometres. */
  totalMileage: number;
}

interface TrackReply {
  size: number;
  points: TrackPoint[];
}

declare module '../../common/services' {
  interface Services {
    '/api/v3/track/gettrack': (asked: {
      ak: string;
      service_id: string;
      /** The vehicle's VIN. */
      entity_name: string;
      start_time: string;
      end_time: string;
      is_processed: string;
      process_option: string;
      page_index: string;
      page_size: string;
    }) => TrackReply;
  }
}

/** In seconds. The track service answers for a day at most. */
const day = 86_400;
export function periodsOf(begin: number, end: number): [begin: number, end: number][] {
  // Without an end the result is NaN, which counts as 0.
  const count = Math.max(0, Math.ceil((end - begin) / day)) || 0;
  return Array.from({ length: count }, (_, at) => [begin + at * day, Math.min(begin + (at + 1) * day, end)]);
}

const options = 'need_denoise=1,need_vacuate=1,need_mapmatch=1,radius_threshold=20,transport_mode=driving';

/** Asked without the user's own identity: the track service belongs to somebody else. */
async function pointsIn({ yingyanKey, serviceID, VVIN }: TrackSource, begin: number, end: number) {
  const query: Sent<'/api/v3/track/gettrack'> = {
    ak: yingyanKey ?? '',
    service_id: serviceID ?? '',
    entity_name: VVIN ?? '',
    start_time: String(begin),
    end_time: String(end),
    is_processed: '1',
    process_option: options,
    page_index: '1',
    page_size: '5000',
  };
  const address = `${serviceAddress('track')}/api/v3/track/gettrack?${new URLSearchParams(query)}`;
  try {
    const { text } = await phone.http.request({ method: 'GET', address, timeout: 40000 });
    const { size, points } = JSON.parse(text) as TrackReply;
    return size > 0 ? points : [];
  } catch {
    logError('轨迹查询失败！');
    return [];
  }
}

/** Where a vehicle has driven, in the order of time. Nothing when there is no time to ask for. */
export async function trackOf(source: TrackSource): Promise<TrackPoint[] | null> {
  // Without a begin, every day since 1970 would be asked for at once.
  if (!Number(source.dBeginDate)) return null;
  const periods = periodsOf(Number(source.dBeginDate), Number(source.dEndDate));
  if (!periods.length) return null;
  const parts = await Promise.all(periods.map(([begin, end]) => pointsIn(source, begin, end)));
  return parts.flat().sort((one, other) => one.loc_time - other.loc_time);
}

/** The driven kilometres. Rounding removes the noise of binary fractions. */
export const drivenOn = (track: readonly TrackPoint[]) =>
  Number((track.at(-1)!.totalMileage - track[0]!.totalMileage).toFixed(6));
