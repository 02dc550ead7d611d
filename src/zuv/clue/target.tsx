import { loadRegions, type Region } from '../../common/regions';
import { showFailure } from '../../common/requests';
import type { Entry } from '../../common/ui/entries';
import { linkagePop } from '../../common/ui/level_pop';
import { PickRow, type PickRowProps } from '../../common/ui/pick_row';

/** Asked for ahead of the first tap; after a failure the next tap asks again. */
export const loadProvinces = () => loadRegions({ failure: (text) => showFailure(`获取省市列表 失败:${text}`) });

/** A municipality's districts stand in the place of cities. */
export const citiesOf = ({ text, children = [] }: Region): Region[] =>
  (text.includes('市') ? children[0]?.children : children) ?? [];

interface TargetRowProps extends PickRowProps<Region[], readonly Entry[]> {
  title?: string;
}
/** Where a lead goes: a province, or one of its cities. What is picked counts, however the picker closes. */
export const TargetRow = ({ title, ...row }: TargetRowProps) => (
  <PickRow
    {...row}
    nameOf={(path) => path.map(({ text }) => text).join('')}
    pick={async ([first, second]) => {
      const provinces = await loadProvinces();
      if (!provinces) return;
      const province = provinces.find(({ code }) => code === first?.code);
      const city = province && citiesOf(province).find(({ code }) => code === second?.code);
      return new Promise<Region[]>((out) =>
        linkagePop({
          title: title ?? row.label,
          tabs: ['省', '市'],
          btnfoot: true,
          chosen: [province, city].filter((region) => region !== undefined),
          next: ([above]) => (above ? citiesOf(above) : provinces),
          confirm: () => {},
          out,
        })(),
      );
    }}
  />
);
