import { Amount } from '../../common/ui/sums';
import type { Column } from '../../common/ui/wide_table';

/** What a business office, or one of its dealers, has been granted. */
export interface RebateRow {
  /** An office's id; 1: its dealers can be seen. */
  NORGID: string;
  NCLICKFLAG: number | string;
  VNAME: string;
  N2: number;
  N3: number;
  N4: number;
}
export const rebateColumns = (name: string): Column<RebateRow>[] => [
  { head: name, cell: 'VNAME', width: 96 },
  { head: '应收金额', cell: ({ N2 }) => <Amount>{N2}</Amount>, width: 72 },
  { head: '使用金额', cell: ({ N3 }) => <Amount>{N3}</Amount>, width: 72 },
  { head: '财务余额', cell: ({ N4 }) => <Amount>{N4}</Amount>, width: 72 },
];
export const rebatePath = '/SalesRebate/GetMfrsSalesRebateList';
