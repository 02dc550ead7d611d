import './reports.css';
import { signal } from '@preact/signals';
import { ChevronDown } from 'lucide-preact';
import { call } from '../../common/requests';
import { Empty, Failed, Icon, Waiting } from '../../common/ui/pieces';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { pickOne } from '../../common/widgets/list_pop';

/** The regions whose reports the user may see. The first one is chosen to begin with; `onChange` hears of each. */
export function makeAreas(onChange: () => unknown) {
  const areas = signal<readonly Entry[]>([]);
  const area = signal<Entry | null>(null);
  const state = signal<'loading' | 'failed' | 'ready'>('loading');

  const choose = (entry: Entry) => {
    if (entry.code === area.peek()?.code) return;
    area.value = entry;
    onChange();
  };
  async function load() {
    state.value = 'loading';
    const answer = await call('/DailyWeekly/GetStatisAreaList', {}, { mask: false });
    state.value = answer.ok ? 'ready' : 'failed';
    if (!answer.ok) return;
    areas.value = entriesOf(answer.reply.datalist as { ID: string; NAME: string }[], 'ID', 'NAME');
    if (areas.value[0]) choose(areas.value[0]);
  }
  async function ask() {
    const entry = await pickOne({ title: '请选择区域', entries: areas.peek(), chosen: area.peek() });
    if (entry) choose(entry);
  }

  const Button = () =>
    area.value && (
      <button type="button" class="report-area" onClick={ask}>
        {area.value.text}
        <Icon icon={ChevronDown} small />
      </button>
    );
  /** Why there is no region yet. */
  const Instead = () => {
    if (area.value) return null;
    if (state.value === 'loading') return <Waiting />;
    return state.value === 'failed' ? <Failed onRetry={load} /> : <Empty>没有可查看的区域</Empty>;
  };
  return { load, id: () => area.peek()?.code ?? '', Button, Instead };
}
