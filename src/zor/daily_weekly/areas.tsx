import './reports.css';
import { signal } from '@preact/signals';
import { ChevronDown } from 'lucide-preact';
import { call } from '../../common/requests';
import { Empty, Failed, Icon, Waiting } from '../../common/ui/pieces';
import { type Entry, entriesOf } from '../../common/widgets/entries';
import { pickOne } from '../../common/widgets/list_pop';

/**
 * The regions whose reports the user may see. The first one is chosen to begin with; `onChange` hears of each. Until the
 * service has named them, and when it can't, `usual` ones are offered.
 */
export function makeAreas(onChange: () => unknown, usual: readonly Entry[] = []) {
  const areas = signal(usual);
  const area = signal(usual[0] ?? null);
  const state = signal<'loading' | 'failed' | 'empty' | 'ready'>('loading');

  const choose = (entry: Entry) => {
    area.value = entry;
    onChange();
  };
  async function load() {
    state.value = 'loading';
    const answer = await call('/DailyWeekly/GetStatisAreaList', {}, { mask: false });
    const found = answer.ok ? entriesOf(answer.reply.datalist as { ID: string; NAME: string }[], 'ID', 'NAME') : [];
    state.value = !answer.ok ? 'failed' : found[0] ? 'ready' : 'empty';
    if (!found[0]) return;
    areas.value = found;
    choose(found[0]);
  }
  async function ask() {
    const entry = await pickOne({ title: '请选择区域', entries: areas.peek(), chosen: area.peek() });
    if (entry && entry.code !== area.peek()?.code) choose(entry);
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
    if (state.value === 'ready') return null;
    if (state.value === 'loading') return <Waiting />;
    return state.value === 'failed' ? <Failed onRetry={load} /> : <Empty>没有可查看的区域</Empty>;
  };
  return { areas, area, load, choose, id: () => area.peek()?.code ?? '', Button, Instead };
}
