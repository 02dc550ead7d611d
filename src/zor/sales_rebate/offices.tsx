import { Amount } from '../../common/ui/sums';
import type { Column } from '../../common/ui/wide_table';
import type { RebateRow } from './services';

export const rebateColumns = (name: string): Column<RebateRow>[] => [
  { head: name, cell: 'VNAME', width: 96 },
  { head: '应收金额', cell: ({ N2 }) => <Amount>{N2}</Amount>, width: 72 },
  { head: '使用金额', cell: ({ N3 }) => <Amount>{N3}</Amount>, width: 72 },
  { head: '财务余额', cell: ({ N4 }) => <Amount>{N4}</Amount>, width: 72 },
];
