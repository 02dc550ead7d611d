import './reports.css';
import { signal } from '@preact/signals';
import { ChevronDown } from 'lucide-preact';
import { call } from '../../common/requests';
import { type Entry, entriesOf } from '../../common/ui/entries';
import { pickOne } from '../../common/ui/list_pop';
import { Empty, Icon } from '../../common/ui/pieces';
import { makeReading, Read } from '../../common/ui/reading';

/**
 * The regions whose reports the user may see, the first one chosen. `onChange` is called after every choice. Until the
 * service has sent the regions, and when it can't, those in `usual` are offered.
 */
export function makeAreas(onChange: () => unknown, usual: readonly Entry[] = []) {
  const entries = signal(usual);
  const area = signal(usual[0] ?? null);

  const choose = (entry: Entry) => {
    area.value = entry;
    onChange();
  };
  const reading = makeReading<Entry[]>(
    async () => {
      // The busy mask keeps the user from choosing one of the usual regions, which the answer would replace.
      const answer = await call('/DailyWeekly/GetStatisAreaList', {}, { mask: usual.length > 0 });
      return answer.ok && entriesOf(answer.reply.datalist, 'ID', 'NAME');
    },
    (found) => {
      if (!found[0]) return;
      entries.value = found;
      choose(found[0]);
    },
  );
  async function ask() {
    const entry = await pickOne({ title: '请选择区域', entries: entries.peek(), chosen: area.peek() });
    if (entry && entry.code !== area.peek()?.code) choose(entry);
  }

  const Button = () =>
    area.value && (
      <button type="button" class="report-area" onClick={ask}>
        {area.value.text}
        <Icon icon={ChevronDown} small />
      </button>
    );
  /** Stands in place of the reports while there is no region, and says why. */
  const Instead = () => <Read of={reading}>{(found) => found.length === 0 && <Empty>没有可查看的区域</Empty>}</Read>;
  return { entries, area, load: reading.load, choose, id: () => area.peek()?.code ?? '', Button, Instead };
}
