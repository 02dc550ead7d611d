/** What the dealers of a group have paid in a month, and what is still missing, for the group's chairman. */
import { computed } from '@preact/signals';
import { inPercent } from '../../../common/charts/numbers';
import { screen } from '../../../common/screen';
import { Empty } from '../../../common/ui/pieces';
import { type Column, WideTable } from '../../../common/ui/wide_table';
import { biSettings } from '../../bi_app_settings';
import { isBehind } from '../../board';
import {
  askPayments,
  figureGroups,
  PaymentBoard,
  type PaymentParams,
  payments,
  task,
} from '../../sum_statistics/payments';
import type { PaymentRow } from '../../sum_statistics/services';
import { sortedHere } from '../../tables';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/sum_statistics/chairman': { params: PaymentParams };
  }
}

const table = sortedHere(computed(() => payments.data.value?.TopData ?? []));
type Numbered = PaymentRow & { number?: number };
/** The group's totals stay above its dealers, who are numbered as they stand. */
const rows = computed((): Numbered[] => [
  ...(payments.data.value?.totalRecords ?? []),
  ...table.rows.value.map((row, at) => ({ ...row, number: at + 1 })),
]);
const columns: Column<Numbered>[] = [
  { head: '序号', cell: 'number', width: 44 },
  { head: '经销商', cell: ({ VBLOCTEXT, VDEALERTEXT }) => VDEALERTEXT || VBLOCTEXT, width: 116 },
  { head: task.name, cell: task.field, sort: true, width: 76 },
  ...figureGroups.flatMap(({ name: group, figures }) =>
    figures.map((figure): Column<Numbered> => {
      const column = { group, head: figure.name, sort: figure.field, width: 84 };
      if (!('flag' in figure)) return { ...column, cell: figure.field };
      return {
        ...column,
        cell: (row) => inPercent(row[figure.field]),
        colour: (row) => (isBehind(row[figure.flag]) ? 'danger' : 'ok'),
      };
    }),
  ),
];

async function query() {
  // If the same month can't be read again, its rows stay, and so does their order.
  if (await askPayments()) table.clear();
}

screen('bi/views/sum_statistics/chairman', {
  settings: biSettings,
  initLoading: query,
  view: () => (
    <PaymentBoard title="来款统计-董事长" query={query}>
      {({ TopData = [] }) => (
        <WideTable columns={columns} rows={rows.value} fixed={2} sorted={table.sorted.value} onSort={table.onSort}>
          {TopData.length === 0 && <Empty>暂无信息</Empty>}
        </WideTable>
      )}
    </PaymentBoard>
  ),
});
