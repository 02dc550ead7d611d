import { signal } from '@preact/signals';
import { call, type Reply } from '../../common/requests';
import { screen } from '../../common/screen';
import { ListEnd, type ListOf, pagedList } from '../../common/ui/list';
import { SearchRow, Tabs } from '../../common/ui/pieces';
import { type Column, WideTable } from '../../common/ui/wide_table';
import { openEMPWindow, paramsOf } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import { Board } from '../board';
import { thisMonth, ymOf } from '../months';
import { type Picked, pickOf } from '../pickers';
import { Answered } from '../question';
import { type EstimateParams, makeAreas, type Sales } from './areas';
import { type EstimateRow, lineColumns, officeColumns } from './columns';

interface EstimateScreen {
  params: EstimateParams;
  events: Pick<Picked, 'setDate' | 'setFinArea'>;
}
declare module '../../common/windows' {
  interface Screens {
    'bi/views/more/sales_estimate_AAK': EstimateScreen;
    'bi/views/more/sales_estimate_STD': EstimateScreen;
  }
}

/** What leads from an office to its dealers. */
export interface Drill {
  data: EstimateRow;
  queryType: '2';
  vYM: string;
  varea?: string;
  vOrderdata: string;
  vOrdertype: string;
  vSTDAAK: Sales;
}

const paths = { AAK: '/SalQuery/GetSalesListAAK', STD: '/SalQuery/GetSalesListSTD' };
const pageSize = 30;
/** Targets and estimates, page by page. They come in the service's order. */
export const estimateRows = (sales: Sales, delay: number, query: () => object, field: () => string = () => 'TopData') =>
  pagedList<EstimateRow>({
    size: pageSize,
    delay,
    fetch: (curPage) => call(paths[sales], { curPage, pageSize, orderdata: '', ordertype: '1', ...query() }),
    // The first row sums up the others; alone, it stands for none.
    read({ data }: Reply, page) {
      const rows: EstimateRow[] = data?.[field()] ?? [];
      return page === 1 && rows.length < 2 ? [] : rows;
    },
  });

interface TableProps {
  of: ListOf<EstimateRow>;
  columns: readonly Column<EstimateRow>[];
  onRow?: (row: EstimateRow) => void;
}
export const EstimateTable = ({ of, columns, onRow }: TableProps) =>
  of.rows.value.length ? (
    <WideTable columns={columns} rows={of.rows.value} onRow={onRow}>
      <ListEnd of={of} />
    </WideTable>
  ) : (
    <ListEnd of={of} empty="暂无信息" />
  );

/** Both kinds of rows are offices: one with its own estimates, the other with those of its dealers. */
const modes = {
  1: {
    name: '商代处预计',
    title: '商代处',
    placeholder: '请输入商代处名称',
    type: '1',
    rows: 'TopData',
    columns: officeColumns,
  },
  2: {
    name: '经销商预计',
    title: '经销商',
    placeholder: '请输入经销商名称/编码',
    type: '3',
    rows: 'totalRecords',
    columns: lineColumns,
  },
};
type Mode = '1' | '2';
const tabs = (['1', '2'] as const).map((key) => ({ key, name: modes[key].name }));

/** What the offices expect to sell in a month, against their targets. */
export function estimateScreen(id: `bi/views/more/sales_estimate_${Sales}`, sales: Sales) {
  const { vCurYm, areaName = '', areaID = '' } = paramsOf(id).amountType ?? {};
  const month = signal(vCurYm || thisMonth());
  const mode = signal<Mode>('1');
  const text = signal('');
  /** Each mode keeps its own. */
  const chosen = { 1: signal({ id: areaID, name: areaName }), 2: signal({ id: areaID, name: areaName }) };
  const { areas, askAreas } = makeAreas();

  const rows = estimateRows(
    sales,
    1000,
    () => ({
      vYm: ymOf(month.peek()),
      type: modes[mode.peek()].type,
      ...(mode.peek() === '1'
        ? { sdcID: chosen[2].peek().id, varea: chosen[1].peek().name }
        : { sdcID: 0, varea: chosen[2].peek().id }),
      vsearchetext: text.peek(),
    }),
    () => modes[mode.peek()].rows,
  );
  const start = async () => (await askAreas())?.length && rows.restart();
  const query = () => (areas.data.peek() ? rows.restart({ left: 0 }) : start());
  function show(key: Mode) {
    mode.value = key;
    text.value = '';
    query();
  }
  function openOffice(data: EstimateRow) {
    const [vYM, varea] = [ymOf(month.peek()), chosen[1].peek().name];
    const DETAILDATA: Drill = { data, queryType: '2', vYM, varea, vOrderdata: '', vOrdertype: '1', vSTDAAK: sales };
    openEMPWindow('bi/views/more/dynasty', { DETAILDATA });
  }

  screen(id, {
    settings: biSettings,
    initLoading: start,
    on: {
      setDate({ curDate }) {
        if (curDate === month.peek()) return;
        month.value = curDate;
        query();
      },
      setFinArea({ id, name }) {
        const area = chosen[mode.peek()];
        if (String(id) === area.peek().id) return;
        area.value = { id: String(id), name };
        query();
      },
    },
    view() {
      const { title, placeholder, columns } = modes[mode.value];
      const area = chosen[mode.value].value;
      return (
        <Board
          title={title}
          choices={[
            { name: '当前年月', value: month.value, onTap: () => pickOf({ curDate: month.peek() }) },
            { name: '区域', value: area.name, onTap: () => pickOf({ finArea: area.id, finList: areas.data.peek() }) },
          ]}
          top={
            <>
              <SearchRow value={text} placeholder={placeholder} onSearch={query} />
              <Tabs tabs={tabs} active={mode.value} onChoose={show} />
            </>
          }
        >
          <Answered of={areas} onRetry={start}>
            {() => <EstimateTable of={rows} columns={columns} onRow={mode.value === '2' ? openOffice : undefined} />}
          </Answered>
        </Board>
      );
    },
  });
}
