/** More filters for the search of the market. */
import { screen } from '../../../common/screen';
import { type Entry, fromDictionary } from '../../../common/ui/entries';
import { makeFields } from '../../../common/ui/fields';
import { FilterPage } from '../../../common/ui/filter_page';
import type { Offer } from '../../../common/ui/list_pop';
import { Card } from '../../../common/ui/pieces';
import { RangeRow, suiRange } from '../../../common/ui/range';
import { closeWindow, fireOpener, paramsOf } from '../../../common/windows';
import { ChoiceRow, codesOf, unchosen } from '../../choice_row';
import { guessed } from '../../dictionaries';
import { mileages, stateNames } from '../../listing/search';
import { kindList, newKind } from '../../truck_kind';
import { usedCarSettings } from '../../usedcar_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'usedcar/views/query/query_car_more': {
      /** What is chosen already, as this screen handed it back. */
      params: Record<
        'driver' | 'age' | 'fuelType' | 'letNorm' | 'mile' | 'publishStatus' | 'soupBegin' | 'soupEnd',
        string
      >;
    };
  }
}

const given = paramsOf('usedcar/views/query/query_car_more');

/** The search goes by names, so a choice has no other code. */
const named = (text = ''): Entry => ({ code: text, text });
const byName = (entries: Offer<Entry>) => entries?.map(({ text }) => named(text));
const dictionaryNames = (code: string) => async () => byName(await fromDictionary(code, undefined, 'box')());
/** When an answer is empty, the choices that were offered before stay. */
let drives: Entry[] = [];
async function getDriverType() {
  const found = byName(await kindList('ODriveCode', newKind));
  if (found?.length) drives = found;
  return found && drives;
}

const { fields, now } = makeFields({
  DriveCode: named(given.driver),
  Age: named(given.age),
  VFuelClass: named(given.fuelType),
  LetNorm: named(given.letNorm),
  nMile: named(given.mile),
  publishStatus: named(given.publishStatus),
});
const most = 600;
const power = suiRange({ max: most, unit: '马力' });
power.set(Number(given.soupBegin || 0), Number(given.soupEnd || most));

function reset() {
  for (const field of Object.values(fields)) field.value = unchosen;
  power.set(0, most);
}
function confirm() {
  const { begin: SoupCodeBegin, end: SoupCodeEnd } = power.answer.peek();
  fireOpener('moreBack', { ...codesOf(now()), SoupCodeBegin, SoupCodeEnd });
  closeWindow();
}

screen('usedcar/views/query/query_car_more', {
  settings: usedCarSettings,
  view: () => (
    <FilterPage title="更多筛选" onReset={reset} onConfirm={confirm}>
      <Card>
        <ChoiceRow label="驱动形式" from={getDriverType} chosen={fields.DriveCode} />
        <ChoiceRow label="车龄" from={dictionaryNames(guessed.ages)} chosen={fields.Age} />
        <ChoiceRow label="燃油类型" from={dictionaryNames('USCVFuelClass')} chosen={fields.VFuelClass} />
        <ChoiceRow label="排放标准" from={dictionaryNames(guessed.emissions)} chosen={fields.LetNorm} />
        <ChoiceRow label="里程" from={mileages.map(named)} chosen={fields.nMile} />
        <ChoiceRow optional label="发布状态" from={stateNames.map(named)} chosen={fields.publishStatus} />
        <RangeRow label="马力" range={power} />
      </Card>
    </FilterPage>
  ),
});
