import { dealerGroup } from '../world';
import { dealers, type Scope } from './story';

const group = dealerGroup.dealers.map(({ id }) => id);

/** For whom a product line's screen asks: the maker by company and area, a dealer by his companies, a chairman by his group. */
export function scopeOf(data: Record<string, any>): Scope {
  const line = data.vpx ?? data.pxType;
  if ('ngdealerid' in data) return { line, dealer: group };
  if (!('ndealerid' in data)) return { line, company: data.ncompanyflage, area: data.vtype ?? data.areaType };
  const own = [data.ndealerid, data.zy_ndealerid]
    .map(String)
    .filter((id) => dealers.some((dealer) => dealer.id === id));
  // Whoever is no dealer of ours still sees one at work.
  return { line, dealer: own.length ? own : [dealers[0]!.id] };
}
