import { computed } from '@preact/signals';
import { phone } from '../../common/phone';
import { screen } from '../../common/screen';
import { Empty, Page } from '../../common/ui/pieces';
import { type Column, WideTable } from '../../common/ui/wide_table';
import { biSettings } from '../bi_app_settings';
import { ymOf } from '../months';
import { Answered, question } from '../question';
import { sortedHere } from '../tables';

/** What the tabs around the lists of business offices open them with, and tell them. */
interface OfficeList {
  params: {
    /** "yyyy-MM". */
    vDate: string;
    /** The area's code. */
    areaName: string;
    pxType: string;
    /** The first list gets the plan type of the screen from which the user came. */
    pla_TypeCode?: string;
    pla_TypeName?: string;
  };
  events: { reloadData: { vDate: string } };
}
declare module '../../common/windows' {
  interface Screens {
    'bi/views/group/detail_stock_area': OfficeList;
  }
}

type Office = Record<string, string | number>;
interface Given {
  title: string;
  vQueryType: string;
  /** Heads and fields; the office's name stands before them. */
  columns: (line: string) => readonly (readonly [head: string, field: string])[];
  /** Where the first row says which way these columns sort first: "1" is falling. The others follow its `ORDERQTY`. */
  orders?: Record<string, string>;
}
/** A row for each business office of an area, with its figures of one measure in one month. */
export function officeList(id: 'bi/views/group/detail_stock_area', { title, vQueryType, columns, orders = {} }: Given) {
  const { vDate = '', areaName: areaType = '', pxType = '' } = phone.windows.params as Partial<OfficeList['params']>;
  const offices = question<readonly Office[]>('/SalQuery/GetSDCDetailAreaData', ({ datalist }) => datalist ?? []);
  const rows = computed(() => offices.data.value ?? []);
  const table = sortedHere(rows, {
    first: (field) => (String(rows.peek()[0]?.[orders[field] ?? 'ORDERQTY']) === '1' ? 'desc' : 'asc'),
    rest: 'VORGTEXT',
  });
  const heads: Column<Office>[] = [
    { head: '商代处', cell: 'VORGTEXT', sort: true, width: 108 },
    ...columns(pxType).map(([head, cell]) => ({ head, cell, sort: true as const })),
  ];

  function query(month: string) {
    table.clear();
    return offices.ask({ vYm: ymOf(month), vQueryType, areaType, pxType, pageNum: 1, pageCount: 10 });
  }
  document.title = title;
  screen(id, {
    settings: biSettings,
    initLoading: () => query(vDate),
    on: { reloadData: ({ vDate }) => query(vDate) },
    view: () => (
      <Page>
        <Answered of={offices}>
          {() => (
            <WideTable columns={heads} rows={table.rows.value} sorted={table.sorted.value} onSort={table.onSort}>
              {rows.value.length === 0 && <Empty>暂无信息</Empty>}
            </WideTable>
          )}
        </Answered>
      </Page>
    ),
  });
}
