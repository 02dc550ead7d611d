import { computed, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { format } from '../../common/dates';
import { type Answer, call, type Reply } from '../../common/requests';
import { DateRow } from '../../common/ui/date_rows';
import { ListEnd, wholeList } from '../../common/ui/list';
import { Card, Hint, Page } from '../../common/ui/pieces';
import { type Column, WideTable } from '../../common/ui/wide_table';

export const thisMonth = () => format(new Date(), 'yyyy-MM');

interface Source<Row> {
  month?: string;
  path: string;
  /** What is asked for beside the month. */
  terms: object;
  read?: (reply: Reply) => Row[] | undefined;
}
/** One month's rebates. Until another month's have come, the rows stay and say which month they are of. */
export function makeRebates<Row>({
  month: first = thisMonth(),
  path,
  terms,
  read = ({ datalist }) => datalist,
}: Source<Row>) {
  const month = signal(first);
  const shown = signal('');
  let asked = '';
  const rows = wholeList<Row>({
    fetch(): Promise<Answer<Reply>> {
      asked = month.peek();
      return call(path, { ...terms, vYM: asked }, { failure: 'toast' });
    },
    read(reply) {
      shown.value = asked;
      return read(reply);
    },
  });
  const older = computed(() => (shown.value && shown.value !== month.value ? shown.value : ''));
  return { month, older, rows, load: () => rows.refresh() };
}

interface Props<Row> {
  title: string;
  of: ReturnType<typeof makeRebates<Row>>;
  columns: readonly Column<Row>[];
  onRow?: (row: Row) => void;
  tappable?: (row: Row) => boolean;
  /** Stands above the table. */
  children?: ComponentChildren;
}
export const RebatePage = <Row,>({ title, of: { month, older, rows, load }, children, ...table }: Props<Row>) => (
  <Page
    title={title}
    top={
      <>
        <Card>
          <DateRow label="月份" kind="month" max={thisMonth()} chosen={month} onPick={load} />
        </Card>
        {older.value && <Hint>以下为 {older.value} 的数据</Hint>}
        {children}
      </>
    }
  >
    <WideTable {...table} rows={rows.rows.value}>
      {!rows.rows.value.length && <ListEnd of={rows} />}
    </WideTable>
  </Page>
);
