import { signal } from '@preact/signals';
import { loadRegions } from '../../common/regions';
import type { Entry } from '../../common/ui/entries';
import { PairRow } from '../../common/ui/form_rows';
import { listOf, pickOne } from '../../common/ui/list_pop';
import { tellUser } from '../../common/ui/message_box';

/** Where the service lists the provinces and cities that have key accounts. */
export const regionPath = '/KeyAccountVisit/GetProvinceCityForKA';
const all: Entry = { code: '', text: '全部' };
const none: Entry = { code: '', text: '' };

/**
 * A province and perhaps a city to look for key accounts in; none for all. `onPick` is for a screen that searches at
 * each choice. It has no button to reset the region, so "全部" is offered too.
 */
export function makeRegion(first: { province?: Entry; city?: Entry }, onPick?: () => unknown) {
  const province = signal(first.province ?? none);
  const city = signal(first.city ?? none);

  async function pick(title: string, entries: readonly Entry[], field: typeof province) {
    const chosen = await pickOne({ title, entries: onPick ? [all, ...entries] : entries, chosen: field.peek() });
    if (!chosen) return;
    field.value = chosen === all ? none : chosen;
    if (field === province) city.value = none;
    onPick?.();
  }
  const askProvinces = () => listOf(() => loadRegions({}, regionPath), '省份');
  async function pickProvince() {
    const provinces = await askProvinces();
    if (provinces) await pick('省份', provinces, province);
  }
  async function pickCity() {
    if (!province.peek().code) return tellUser('请先选择省！');
    const provinces = await askProvinces();
    const chosen = provinces?.find(({ code }) => code === province.peek().code);
    if (provinces) await pick('城市', chosen?.children ?? [], city);
  }
  return {
    province,
    city,
    clear() {
      province.value = none;
      city.value = none;
    },
    Row: () => (
      <PairRow
        label="所在地区"
        between={<span>/</span>}
        ends={[
          { name: '省份', text: province.value.text, onTap: pickProvince },
          { name: '城市', text: city.value.text, onTap: pickCity },
        ]}
      />
    ),
  };
}
