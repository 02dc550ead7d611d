import { findRegions, loadRegions, type Region, regionName } from '../regions';
import type { ShowFailure } from '../requests';
import type { Path } from '../services';
import type { Entry } from './entries';
import { pickLevels } from './level_pop';
import { listOf } from './list_pop';
import { PickRow, type PickRowProps } from './pick_row';

interface RegionOptions {
  title: string;
  /** 2: province and city; with the county otherwise. */
  levels?: 2 | 3;
  /** The chosen regions as far as they are known. Only their codes count. */
  chosen?: readonly Entry[];
  /** How the user is told that the regions could not be loaded. */
  failure?: ShowFailure;
  /** The service's path, where it has its own list of regions. */
  path?: Path;
}
/** Province, city and county, or null when the user turned back or there are none. */
export async function pickRegion({
  title,
  levels = 3,
  chosen = [],
  failure,
  path,
}: RegionOptions): Promise<Region[] | null> {
  const provinces = await listOf(() => loadRegions({ failure }, path), title);
  if (!provinces) return null;
  return pickLevels<Region>({
    title,
    tabs: ['省份', '城市', '区县'].slice(0, levels),
    next: (above) => (above.length ? above.at(-1)!.children : provinces),
    chosen: findRegions(
      provinces,
      'code',
      chosen.map(({ code }) => code),
    ),
  });
}

interface RegionRowProps
  extends PickRowProps<Region[], readonly Entry[]>,
    Pick<RegionOptions, 'levels' | 'failure' | 'path'> {
  nameOf?: (chosen: readonly Entry[]) => string;
}
/** A row to choose a province, a city and a county. */
export const RegionRow = ({ levels, failure, path, ...row }: RegionRowProps) => (
  <PickRow
    nameOf={regionName}
    {...row}
    pick={async (chosen) => (await pickRegion({ title: row.label, levels, chosen, failure, path })) ?? undefined}
  />
);
