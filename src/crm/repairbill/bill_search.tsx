import { signal } from '@preact/signals';
import { ChevronDown } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import type { Answer } from '../../common/requests';
import { clean } from '../../common/ui/clean';
import { DateRange, type DateRangeState } from '../../common/ui/date_range';
import { List, wholeList } from '../../common/ui/list';
import { Icon, Page, SearchRow } from '../../common/ui/pieces';
import type { Entry } from '../../common/widgets/entries';
import { listOf, type Offer, pickOne } from '../../common/widgets/list_pop';
import { crmSettings } from '../crm_app_settings';

interface Asked {
  /** What was typed. */
  text: string;
  vBeginDate: string;
  vEndDate: string;
  /** The code of the chosen state; `null`: all. */
  state: string | null;
}
interface Search<Row> {
  /** Where no state names them. */
  title?: string;
  range: DateRangeState;
  placeholder: string;
  fetch: (asked: Asked) => Promise<Answer<{ vDataList?: Row[] }>>;
  row: (row: Row) => ComponentChildren;
  /** The states to choose from. Nothing when they can't be had, which the user has read. */
  states?: { title: string; load: () => Promise<readonly Entry[] | undefined> };
}

/** The bills of some days that contain a text, and are in a state that the title names and offers. */
export function billSearch<Row>({ title, range, placeholder, fetch, row, states }: Search<Row>) {
  const all: Entry = { code: '', text: '全部' };
  const state = signal(all);
  const text = signal('');
  const bills = wholeList({
    fetch: () =>
      fetch({
        text: text.value,
        vBeginDate: range.begin.value,
        vEndDate: range.end.value,
        state: state.value.code || null,
      }),
    read: ({ vDataList }) => vDataList,
  });
  const refresh = () => bills.refresh();
  const search = () => range.fits() && refresh();

  let known: Offer<Entry>;
  async function chooseState() {
    known ??= await listOf(states!.load, states!.title);
    const picked = known && (await pickOne({ title: states!.title, entries: [all, ...known], chosen: state.value }));
    if (!picked) return;
    state.value = picked;
    search();
  }
  const Title = () => {
    if (!states) return <>{title}</>;
    const name = state.value.text;
    return (
      <button type="button" class="title-choice" aria-label={`${states.title} ${name}`} onClick={chooseState}>
        <span>{name}</span>
        <Icon icon={ChevronDown} small />
      </button>
    );
  };

  return {
    settings: crmSettings,
    initLoading: refresh,
    on: { refreshList: refresh, reFrush: refresh },
    view: () => (
      <Page
        title={<Title />}
        top={
          <>
            <DateRange of={range} />
            <SearchRow value={text} placeholder={placeholder} clean={clean.code} onSearch={search} button="查询" />
          </>
        }
      >
        <List of={bills} empty="暂无相关内容！" row={row} />
      </Page>
    ),
  };
}
