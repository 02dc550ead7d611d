import { computed } from '@preact/signals';
import { screen } from '../../common/screen';
import { Empty, Page } from '../../common/ui/pieces';
import { type Column, WideTable } from '../../common/ui/wide_table';
import { paramsOf } from '../../common/windows';
import { biSettings } from '../bi_app_settings';
import type { Plan } from '../measures';
import { ymOf } from '../months';
import { Answered, question } from '../question';
import { sortedHere } from '../tables';
import type { MeasureTab } from './selection';

/** What the tabs around the lists of business offices open them with, and tell them. */
interface OfficeList {
  params: {
    /** "yyyy-MM". */
    vDate: string;
    /** The area's code. */
    areaName: string;
    pxType: string;
    pla_TypeCode: Plan;
  };
  events: { reloadData: { vDate: string } };
}
export type OfficeListId = `bi/views/group/detail_${MeasureTab}_area`;
declare module '../../common/windows' {
  interface Screens extends Record<OfficeListId, OfficeList> {}
}

type Office = Record<string, string | undefined>;
interface Given {
  title: string;
  vQueryType: MeasureTab;
  /** Heads and fields; the office's name stands before them. */
  columns: (line: string) => readonly (readonly [head: string, field: string])[];
  /**
   * How a column sorts at the first tap is told by a field of the first row, where "1" is falling. This names the field
   * for each column that has its own; all other columns follow `ORDERQTY`.
   */
  orders?: Record<string, string>;
}
type OfficesPath = `/SalQuery/GetSDCDetailAreaData${'' | 'N'}`;
/** A row for each business office of an area, with its figures of one measure in one month. */
export function officeList(id: OfficeListId, { title, vQueryType, columns, orders = {} }: Given) {
  const { vDate = '', areaName: areaType = '', pxType = '', pla_TypeCode: vplatype = 'pc' } = paramsOf(id);
  const offices = question<OfficesPath, readonly Office[]>(
    '/SalQuery/GetSDCDetailAreaData',
    ({ datalist }) => datalist ?? [],
  );
  const rows = computed(() => offices.data.value ?? []);
  const table = sortedHere(rows, {
    first: (field) => (rows.peek()[0]?.[orders[field] ?? 'ORDERQTY'] === '1' ? 'desc' : 'asc'),
    rest: 'VORGTEXT',
  });
  const heads: Column<Office>[] = [
    { head: '商代处', cell: 'VORGTEXT', sort: true, width: 108 },
    ...columns(pxType).map(([head, cell]): Column<Office> => ({ head, cell, sort: true })),
  ];

  function query(month: string) {
    table.clear();
    // @outside Only the first page is ever asked for: the table shows what this one holds.
    const about = { vYm: ymOf(month), vQueryType, areaType, pxType };
    if (vQueryType !== 'scheduling') return offices.ask({ ...about, pageNum: 1, pageCount: 10 });
    // Here the service also wants to know the plan type: scheduling, or pre-orders in its place.
    // The blank after `pageNum` is no slip: the service reads the field by this name.
    return offices.ask(
      { ...about, 'pageNum ': 1, pageCount: 10, vplatype },
      { path: '/SalQuery/GetSDCDetailAreaDataN' },
    );
  }
  document.title = title;
  screen(id, {
    settings: biSettings,
    initLoading: () => query(vDate),
    on: { reloadData: (told) => query(told.vDate) },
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
