import { computed, signal } from '@preact/signals';
import { ListFilter } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import type { Answer, CallOptions } from '../../common/requests';
import { List, wholeList } from '../../common/ui/list';
import { Failed, IconButton, Page } from '../../common/ui/pieces';
import { fromDictionary } from '../../common/widgets/entries';
import { fire, openEMPWindow } from '../../common/windows';
import { firstFilter, isDone, type LeadFilter, type LeadListType, summary } from './filter';
import type { Lead } from './services';

/** What lead lists hear: a filter to search by, or nothing, to look again with their own. */
export interface LeadListEvents {
  reSearch: Partial<LeadFilter> | undefined;
}

export interface LeadSource<L> {
  type: LeadListType;
  fetch: (filter: LeadFilter, options: CallOptions) => Promise<Answer<{ datalist?: L[] }>>;
  /** A search that fails leaves the leads where they are, and says so in a box. */
  keeps?: boolean;
  /** Searches also when the sources can't be had. */
  anySource?: boolean;
  /** Goes on where the user was, since he takes the leads one by one. */
  inPlace?: boolean;
}
export type LeadList<L extends Lead> = ReturnType<typeof leadList<L>>;

/** The leads at one station of their way, and what they are narrowed by. They come in one reply. */
export function leadList<L extends Lead>(source: LeadSource<L>) {
  const { type, fetch, keeps, anySource, inPlace } = source;
  let first = firstFilter([]);
  const filter = signal(first);
  const list = wholeList<L>({ fetch: ask });
  const failed = computed(() => list.state.value === 'failed' && !keeps);

  async function ask(): Promise<Answer<{ datalist?: L[] }>> {
    // The first search names every source there is.
    if (filter.peek() === first && !first.vclueSrcs.length) {
      const sources = await fromDictionary('VFromCode4 ', undefined, 'box')();
      if (!sources && !anySource) return { ok: false, end: 'lost', text: '', reply: {} };
      first = { ...first, vclueSrcs: (sources ?? []).map(({ code }) => code) };
      filter.value = first;
    }
    return fetch(filter.peek(), { failure: keeps ? 'box' : 'toast' });
  }
  /** Looks again, with the filter as it is or a new one. */
  function doQuery(next?: Partial<LeadFilter>) {
    if (next && Object.keys(next).length) filter.value = next as LeadFilter;
    if (failed.peek()) list.restart();
    else list.refresh({ top: inPlace ? scrollY : 0 });
  }
  return {
    type,
    list,
    filter,
    failed,
    leads: computed(() => (failed.value ? [] : list.rows.value)),
    isDone: computed(() => isDone(type, filter.value)),
    summary: computed(() => summary(type, filter.value, first)),
    doQuery,
    /** Back to what the list began with. */
    startAgain: () => doQuery(first),
    openFilter: () =>
      openEMPWindow('zuv/views/clue/dispatch_list_filter', {
        vtype: type,
        vfilter: filter.peek(),
        defaultFilter: first,
      }),
  };
}

/** Has the leads behind a menu item counted anew; those behind all of them without its code. */
export const refreshMenuTip = (vTransCode?: string) =>
  fire('zuv/views/initpage/ZUVInitPage', 'refreshMenuTip', vTransCode ? { vTransCode } : {});

interface LeadPageProps<L extends Lead> {
  title: string;
  of: LeadList<L>;
  row: (lead: L) => ComponentChildren;
  foot?: ComponentChildren;
}
export const LeadPage = <L extends Lead>({ title, of, row, foot }: LeadPageProps<L>) => (
  <Page
    title={title}
    right={<IconButton icon={ListFilter} label="筛选" onTap={of.openFilter} />}
    top={
      of.leads.value.length > 0 || of.summary.value ? (
        <button type="button" class="lead-filter" onClick={of.openFilter}>
          <span>{of.summary.value}</span>
          {of.list.state.value === 'ended' && <b>{of.leads.value.length}条</b>}
        </button>
      ) : null
    }
    foot={foot}
  >
    {of.failed.value ? <Failed onRetry={() => of.doQuery()} /> : <List of={of.list} row={row} empty="暂无线索" />}
  </Page>
);
