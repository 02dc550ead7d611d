import { type Signal, signal } from '@preact/signals';
import { Tabs } from '../../common/ui/pieces';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { askService } from '../service';

const types = signal<Entry[]>([]);

/** How a vehicle comes to its repair: "1" into the station, "2" by a rescue, and whatever else the service knows. */
export async function loadArrivalTypes(): Promise<void> {
  const answer = await askService<{ vDataList: Record<'VDICTCHILD' | 'VDICTCHILDNAME', string>[] }>(
    '/BillTest/GetDictionaryByCode',
    { vDict: 'ARRIVETYPE' },
  );
  if (answer.ok) types.value = entriesOf(answer.reply.vDataList, 'VDICTCHILD', 'VDICTCHILDNAME');
}

export const ArrivalTabs = ({ active, onChoose }: { active: Signal<string>; onChoose: (code: string) => void }) =>
  types.value.length ? (
    <Tabs tabs={types.value.map(({ code, text }) => ({ key: code, name: text }))} {...{ active, onChoose }} />
  ) : null;
