/** Chooses which key accounts the map shows. */
import { signal } from '@preact/signals';
import { firstFailure } from '../../../common/checks';
import { phone } from '../../../common/phone';
import { loadRegions, municipal, type Region } from '../../../common/regions';
import { screen } from '../../../common/screen';
import { setStatusColor } from '../../../common/status_bar';
import { clean } from '../../../common/ui/clean';
import { type Entry, fromDictionary } from '../../../common/ui/entries';
import { makeFields } from '../../../common/ui/fields';
import { FilterPage } from '../../../common/ui/filter_page';
import { SelectRow } from '../../../common/ui/list_pop';
import { makeOptions, OptionsRow } from '../../../common/ui/options_row';
import { Card, FieldRow } from '../../../common/ui/pieces';
import { RegionRow } from '../../../common/ui/region_row';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { firstLevel, mapLevels } from '../../customer_management/accounts';
import { filterOf, type MapFilter, noFilter } from '../../customer_management/map_filter';
import { makeRegion, regionPath } from '../../customer_management/region';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/customer_management/map_filter': { params: MapFilter };
  }
}

const given = filterOf(paramsOf('zor/views/customer_management/map_filter'));
const { fields, set, now } = makeFields(given);
const region = makeRegion({
  province: { code: given.provinceCode, text: given.provinceName },
  city: { code: given.cityCode, text: given.cityName },
});

/** The chosen level's code, if one is chosen. */
const level = signal(given.selectLevelIndex ? [given.levelCode] : []);
const all: Entry = { code: '', text: '全部' };
const levels = makeOptions(
  async () => {
    const known = await mapLevels();
    return known && [...known, all];
  },
  (known) => level.peek().length || chooseFirst(known),
);
function chooseFirst(known = levels.entries.peek()) {
  level.value = known?.some(({ code }) => code === firstLevel) ? [firstLevel] : [];
}
function levelFields() {
  const known = levels.entries.peek() ?? [];
  const at = known.findIndex(({ code }) => code === level.peek()[0]);
  if (at >= 0) return { selectLevelIndex: String(at), levelCode: known[at]!.code, levelName: known[at]!.text };
  // Without the list of levels, the one that the map shows stays until it is reset.
  const { selectLevelIndex, levelCode, levelName } = level.peek().length ? given : noFilter;
  return { selectLevelIndex, levelCode, levelName };
}

function resetData() {
  set(noFilter);
  region.clear();
  chooseFirst();
}
function submitData() {
  const { province, city } = region;
  const filter: MapFilter = {
    ...now(),
    ...levelFields(),
    provinceCode: province.peek().code,
    provinceName: province.peek().text,
    cityCode: city.peek().code,
    cityName: city.peek().text,
  };
  const missing = firstFailure([
    [!filter.selectLevelIndex, '请选择客户级别！'],
    [!filter.levelCode && !filter.provinceCode, '请选择省份！'],
  ]);
  if (missing) return phone.dialogs.toast(missing);
  fireOpener('reLoadMapData', filter);
  closeWindow();
}

interface DictionaryRowProps {
  label: string;
  field: 'business' | 'goodsType';
  dictionary: string;
}
const DictionaryRow = ({ label, field, dictionary }: DictionaryRowProps) => (
  <SelectRow
    label={label}
    hint="全部"
    entries={fromDictionary(dictionary, undefined, 'silent')}
    chosen={{ code: fields[`${field}Code`].value, text: fields[`${field}Name`].value }}
    onPick={(entry) => set({ [`${field}Code`]: entry.code, [`${field}Name`]: entry.text })}
  />
);
/** Province and city; of a municipality such as 北京市, only its own name. */
const pathText = ([province, city]: Region[]) =>
  [province?.text, municipal.includes(city?.text ?? '') ? '' : city?.text].filter(Boolean).join(' ');
const PathRow = ({ label, end }: { label: string; end: 'pathStart' | 'pathEnd' }) => (
  <RegionRow
    label={label}
    hint="全部"
    levels={2}
    path={regionPath}
    chosen={[
      { code: fields[`${end}ProvinceCode`].value, text: '' },
      { code: fields[`${end}CityCode`].value, text: '' },
    ]}
    nameOf={() => fields[end].value}
    onPick={(path) =>
      set({
        [`${end}ProvinceCode`]: path[0]?.code ?? '',
        [`${end}CityCode`]: path[1]?.code ?? '',
        [end]: pathText(path),
      })
    }
  />
);

screen('zor/views/customer_management/map_filter', {
  settings: zorSettings,
  async initLoading() {
    setStatusColor();
    // Regions come ahead, so that their choice opens at once.
    await Promise.all([levels.load(), loadRegions({}, regionPath)]);
  },
  view: () => (
    <FilterPage title="筛选客户" onReset={resetData} onConfirm={submitData}>
      <Card>
        <OptionsRow label="客户级别" required one="or none" of={levels} value={level} />
        <region.Row />
      </Card>
      <Card>
        <DictionaryRow label="所属行业" field="business" dictionary="SPINDUSTRY" />
        <DictionaryRow label="运输货物" field="goodsType" dictionary="VTRANSPORTGOODS" />
        <PathRow label="线路起点" end="pathStart" />
        <PathRow label="线路终点" end="pathEnd" />
      </Card>
      <Card>
        <FieldRow label="购车数从" placeholder="不限" clean={clean.digits} value={fields.salesVolumeStart} />
        <FieldRow label="购车数至" placeholder="不限" clean={clean.digits} value={fields.salesVolumeEnd} />
        <FieldRow label="客户名称" value={fields.customerName} />
      </Card>
    </FilterPage>
  ),
});
