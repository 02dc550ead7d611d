import { type Signal, signal } from '@preact/signals';
import { type DictEntry, keptDict, setDictToCache } from '../../common/dictionary';
import { Tabs } from '../../common/ui/pieces';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { askService, quietly } from '../service';

export const arrivalTypes = signal<Entry[]>([]);
const code = 'ARRIVETYPE';

/**
 * How a vehicle comes to its repair: "1" into the station, "2" by a rescue, and whatever else the service knows. With
 * `newest`, the list on the phone only stands in until the service has answered.
 */
export async function loadArrivalTypes({ newest = false } = {}): Promise<void> {
  const show = (list: readonly Partial<DictEntry>[] | undefined) => {
    arrivalTypes.value = entriesOf(list, 'VDICTCHILD', 'VDICTCHILDNAME');
  };
  const kept = keptDict(code);
  show(kept);
  if (kept && !newest) return;
  const answer = await askService('/BillTest/GetDictionaryByCode', { vDict: code }, kept && quietly);
  if (!answer.ok) return;
  const { vDataList } = answer.reply;
  setDictToCache(code, vDataList);
  show(vDataList);
}

interface Props {
  /** As a signal, it takes what is chosen. */
  active: string | Signal<string>;
  onChoose: (code: string) => void;
}
export const ArrivalTabs = ({ active, onChoose }: Props) =>
  arrivalTypes.value.length ? (
    <Tabs
      tabs={arrivalTypes.value.map(({ code, text }) => ({ key: code, name: text }))}
      active={active}
      onChoose={onChoose}
    />
  ) : null;
