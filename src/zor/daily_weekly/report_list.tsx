import './reports.css';
import { signal } from '@preact/signals';
import { NotebookPen } from 'lucide-preact';
import type { ComponentChildren } from 'preact';
import { call } from '../../common/requests';
import { getUserInfo } from '../../common/settings';
import { DateBar } from '../../common/ui/date_rows';
import { List, pagedList } from '../../common/ui/list';
import { Button, Page } from '../../common/ui/pieces';
import type { ReportOrgan } from './records';
import type { SavedReport } from './report_entry';
import type { Report } from './sections';

export interface ReportListEvents {
  refreshPage: { amounmtType?: SavedReport };
}

/** How the entry is opened: with a report, and whether it may be saved. */
export interface EntryGiven {
  data: Report;
  isSave: 0 | 1;
}

interface ListOf {
  unit: 'day' | 'month';
  path: string;
  /** Where the rows are in the reply's data. */
  rows: 'dailyData' | 'weeklyData';
  /** The period among the request's fields. */
  period: (chosen: string) => object;
  /** Whoever belongs nowhere may read all reports. */
  openToAll?: boolean;
}

/** The reports of the user's own office, for one day or month or for all. */
export function reportList({ unit, path, rows, period, openToAll }: ListOf) {
  /** The chosen day or month; empty: all. */
  const chosen = signal('');
  const organ = signal<ReportOrgan | null>(null);
  const second = signal<ReportOrgan | null>(null);

  const list = pagedList<Report>({
    size: 10,
    delay: 600,
    async fetch(pageNum) {
      const answer = await call('/DailyWeekly/GetNorgidbyOperatorId', { OperatorId: getUserInfo().userid });
      if (!answer.ok) return answer;
      const organs: ReportOrgan[] = answer.reply.data?.orgidData ?? [];
      const ofType = (type: string) => organs.find(({ vorgtype }) => vorgtype === type);
      organ.value = ofType('A10') ?? organ.peek();
      second.value = ofType('A30') ?? second.peek();
      const all = openToAll && !organs.length;
      if (!organ.peek() && !all) return { ok: true, reply: {} };
      return call(path, {
        id: '',
        ...period(all ? '' : chosen.peek()),
        vorgan: all ? '' : organ.peek()!.norgid,
        voperatorid: '',
        pageNum,
        pageCount: 0,
      });
    },
    read: ({ data }) => data?.[rows],
  });
  const restart = () => list.restart();

  interface ViewOf {
    title: string;
    row: (report: Report) => ComponentChildren;
    /** Why there can't be a new report now. */
    closed: string | false;
    onAdd: () => unknown;
  }
  const view = ({ title, row, closed, onAdd }: ViewOf) => (
    <Page
      title={title}
      top={<DateBar unit={unit} value={chosen} clear locked={unit === 'day' && !organ.value} onChange={restart} />}
      foot={
        <Button kind="main" disabled={closed !== false} onTap={onAdd}>
          {closed || `新增${title}`}
        </Button>
      }
    >
      <List
        of={list}
        row={row}
        icon={NotebookPen}
        empty={organ.value || openToAll ? `暂无${title}` : `您不属于需要填写${title}的商代处`}
      />
    </Page>
  );

  return { chosen, organ, second, list, restart, view };
}
