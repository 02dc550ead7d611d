import { signal } from '@preact/signals';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { Empty } from '../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import type { Sales } from '../measures';
import { thisMonth, ymOf } from '../months';
import { type Picked, pickOf } from '../pickers';
import { Answered } from '../question';
import { dealerSearch, MonthTable, monthTable, officeSearch, type Row } from '../top100/table';
import { areas, askAreas } from './areas';
import { lineColumns, officeColumns } from './columns';

interface EstimateScreen {
  params: { amountType: { vCurYm: string; areaName?: string; areaID: string } };
  events: Pick<Picked, 'setDate' | 'setFinArea'>;
}
declare module '../../common/windows' {
  interface Screens {
    'bi/views/more/sales_estimate_AAK': EstimateScreen;
    'bi/views/more/sales_estimate_STD': EstimateScreen;
  }
}

/** What the page with an office's dealers is opened with. */
export interface Drill {
  data: Row;
  /** @outside */
  queryType: '2';
  /** "yyyyMM" */
  vYM: string;
  varea?: string;
  /** @outside */
  vOrderdata: '';
  /** @outside */
  vOrdertype: '1';
  vSTDAAK: Sales;
}

/** What the offices expect to sell in a month, against their targets: by themselves, and as their dealers see it. */
export function estimateScreen(id: `bi/views/more/sales_estimate_${Sales}`) {
  const sales = id.endsWith('AAK') ? 'AAK' : 'STD';
  const { vCurYm, areaName = '', areaID = '' } = paramsOf(id).amountType ?? {};
  /** The chosen area: each of the two tables keeps its own. */
  const chosen = { 1: signal({ id: areaID, name: areaName }), 3: signal({ id: areaID, name: areaName }) };
  const area = () => (table.kind.value === '1' ? chosen[1] : chosen[3]);

  const table = monthTable({
    ask: (page, vsearchetext, order) =>
      call(`/SalQuery/GetSalesList${sales}`, {
        ...page,
        // @outside For the first table, `sdcID` is the area that was chosen for the other table.
        ...(page.type === '1'
          ? { sdcID: chosen[3].peek().id, varea: chosen[1].peek().name }
          : { sdcID: 0, varea: chosen[3].peek().id }),
        vsearchetext,
        ...order,
      }),
    size: 30,
    from: vCurYm || thisMonth(),
    summed: true,
    kinds: {
      1: { name: '商代处', tab: '商代处预计', search: officeSearch, columns: officeColumns },
      3: {
        name: '经销商',
        tab: '经销商预计',
        search: dealerSearch,
        rows: 'totalRecords',
        columns: lineColumns,
        onRow: openOffice,
      },
    },
  });
  /** @outside The area that travels along is the first table's, although only the second table leads here. */
  function openOffice(data: Row) {
    const [vYM, varea] = [ymOf(table.month.peek()), chosen[1].peek().name];
    const DETAILDATA: Drill = { data, queryType: '2', vYM, varea, vOrderdata: '', vOrdertype: '1', vSTDAAK: sales };
    openEMPWindow('bi/views/more/dynasty', { DETAILDATA });
  }
  async function start() {
    if ((await askAreas())?.length) table.query();
  }

  screen(id, {
    settings: biSettings,
    initLoading: start,
    on: {
      setDate: (picked) => table.setDate(picked, { left: 0 }),
      setFinArea(picked) {
        if (picked.id === area().peek().id) return;
        area().value = picked;
        table.query({ left: 0 });
      },
    },
    view() {
      const { id: finArea, name: value } = area().value;
      const offer = () => pickOf({ finArea, finList: areas.data.peek() });
      return (
        <MonthTable of={table} choices={[{ name: '区域', value, onTap: areas.data.value?.length ? offer : undefined }]}>
          <Answered of={areas} onRetry={start}>
            {() => <Empty>暂无信息</Empty>}
          </Answered>
        </MonthTable>
      );
    },
  });
}
