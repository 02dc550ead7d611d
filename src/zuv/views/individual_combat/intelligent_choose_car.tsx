/** The configuration that a customer thinks of, to see how such trucks do on the road. */
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { clean } from '../../../common/ui/clean';
import { type Entry, entriesOf } from '../../../common/ui/entries';
import { FilterPage } from '../../../common/ui/filter_page';
import { TicksRow } from '../../../common/ui/form_rows';
import { Card, FieldRow } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { openEMPWindow } from '../../../common/windows';
import { badNumber } from '../../individual_combat/numbers';
import { zuvSettings } from '../../zuv_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/individual_combat/intelligent_choose_car': object;
  }
}

const choice = (label: string, required = true) => ({
  label,
  required,
  entries: signal<Entry[]>([]),
  chosen: signal<string[]>([]),
});
const strain = choice('品系');
const platform = choice('平台');
const drive = choice('驱动');
const discharge = choice('排放', false);
const choices = [strain, platform, drive, discharge];
const horsepower = signal('');
const speedRatio = signal('');

const nameOf = ({ entries, chosen }: typeof strain) =>
  entries.value.find(({ code }) => code === chosen.value[0])?.text ?? '';

const lists = makeReading(
  async () => {
    const answer = await call('/BusinessOpport/GetDictForChooseCar');
    return answer.ok && answer.reply;
  },
  ({ data }) => {
    strain.entries.value = entriesOf(data?.seriesList, 'code', 'name');
    platform.entries.value = entriesOf(data?.cabList, 'code', 'name');
    drive.entries.value = entriesOf(data?.driveTypeList, 'code', 'name');
    discharge.entries.value = entriesOf(data?.emissionList, 'code', 'name');
    resetData();
  },
);
function resetData() {
  for (const { required, entries, chosen } of choices)
    chosen.value = required ? entries.value.slice(0, 1).map(({ code }) => code) : [];
  horsepower.value = '';
  speedRatio.value = '';
}
function submitData() {
  const missing = choices.find((one) => one.required && !nameOf(one));
  if (missing) return phone.dialogs.toast(`请选择${missing.label}！`);
  openEMPWindow('zuv/views/individual_combat/choose_car_detail', {
    strainName: nameOf(strain),
    platformName: nameOf(platform),
    driveName: nameOf(drive),
    horsepower: horsepower.value,
    speedRatio: speedRatio.value,
    dischargeName: nameOf(discharge),
  });
}

const Choices = ({ of }: { of: typeof choices }) => (
  <Card>
    {of.map(({ label, required, entries, chosen }) => (
      <TicksRow key={label} label={label} required={required} one entries={entries.value} value={chosen} />
    ))}
  </Card>
);

screen('zuv/views/individual_combat/intelligent_choose_car', {
  settings: zuvSettings,
  initLoading: lists.load,
  view: () => (
    <FilterPage onReset={resetData} onConfirm={submitData}>
      <Read of={lists}>
        <Choices of={[strain, platform, drive]} />
        <Card>
          <FieldRow
            label="马力(PS)"
            value={horsepower}
            clean={clean.digits}
            placeholder="请输入马力值(例如460)"
            onEmptied={badNumber}
          />
          <FieldRow
            label="速比"
            value={speedRatio}
            clean={clean.decimal(3)}
            placeholder="请输入速比值(例如4.111)"
            onEmptied={badNumber}
          />
        </Card>
        <Choices of={[discharge]} />
      </Read>
    </FilterPage>
  ),
});
