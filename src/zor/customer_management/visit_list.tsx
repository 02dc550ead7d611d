import { signal } from '@preact/signals';
import { dayText } from '../../common/dates';
import type { Answer } from '../../common/requests';
import { setStatusColor } from '../../common/status_bar';
import { DateRange, makeDateRange } from '../../common/ui/date_range';
import { type Entry, fromDictionary } from '../../common/ui/entries';
import { List, type Listed, wholeList } from '../../common/ui/list';
import { SelectRow } from '../../common/ui/list_pop';
import { Card, Entry as ListEntry, Page, SearchRow, Tag } from '../../common/ui/pieces';
import type { VisitRow, VisitSearch } from './services';
import { visitStates } from './visit';

interface VisitList {
  title: string;
  ask: (search: VisitSearch) => Promise<Answer<Listed<VisitRow>>>;
  /** The states that the user can choose from, and the one chosen at first; without `first`, visits in all states. */
  states: readonly string[];
  first?: Entry;
  open: (visit: VisitRow) => unknown;
}

/** Visits of at most thirty days, to look through by state and customer. */
export function makeVisitList({ title, ask, states, first, open }: VisitList) {
  const most = 30;
  const range = makeDateRange({
    start: [dayText(-most), dayText()],
    pick: { only: 'end', most },
    search: { most },
  });
  const visit_status = signal<Entry | null>(first ?? null);
  const visit_search_name = signal('');
  const visits = wholeList<VisitRow>({
    fetch: () =>
      ask({
        vFinishState: visit_status.peek()?.code ?? '',
        vBeginDate: range.begin.peek(),
        vEndDate: range.end.peek(),
        vKAName: visit_search_name.peek(),
      }),
  });
  return {
    initLoading() {
      setStatusColor();
      visits.refresh();
    },
    on: { updateList: () => visits.reread() },
    view: () => (
      <Page
        title={title}
        top={
          <>
            <DateRange of={range} />
            <Card>
              <SelectRow
                label="拜访单状态"
                hint="全部"
                cancel={first ? undefined : '全部'}
                entries={fromDictionary('KEYACCOUNTSTATUS', ({ code }) => states.includes(code), 'silent')}
                chosen={visit_status}
              />
            </Card>
            <SearchRow
              value={visit_search_name}
              placeholder="请输入客户名称"
              onSearch={() => range.fits() && visits.refresh()}
              button="查询"
            />
          </>
        }
      >
        <List
          of={visits}
          empty="这段时间没有符合条件的拜访记录"
          row={(row) => <Visit key={row.ID} row={row} onTap={() => open(row)} />}
        />
      </Page>
    ),
  };
}

const Visit = ({ row, onTap }: { row: VisitRow; onTap: () => void }) => {
  const { name, kind } = visitStates[row.VFINISHSTATE ?? ''] ?? {};
  return (
    <ListEntry title={row.VKANAME} tags={name && <Tag kind={kind}>{name}</Tag>} onTap={onTap}>
      <div class="facts">{row.VVISITAIM}</div>
      <div class="facts">
        {[row.DVISIT, row.VVISITERNAME, row.VDEALERNAME].filter(Boolean).map((fact) => (
          <span key={fact}>{fact}</span>
        ))}
      </div>
    </ListEntry>
  );
};
