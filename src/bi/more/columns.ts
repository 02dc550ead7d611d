import type { Column } from '../../common/ui/wide_table';
import { lines } from '../measures';
import type { Row } from '../top100/table';

/** Every figure is shown as it came. */
type Columns = readonly Column<Row>[];

/** Three times a month it is estimated what will be sold. */
export const officeColumns: Columns = [
  { head: '商代处', cell: 'VORGTEXT', width: 110 },
  { head: '销量目标', cell: 'MB' },
  { head: '第一次预计（5号）', cell: 'YJ1' },
  { head: '第一次预计完成率', cell: 'RATIO1' },
  { head: '第二次预计（15号）', cell: 'YJ2' },
  { head: '第二次预计完成率', cell: 'RATIO2' },
  { head: '第三次预计（25号）', cell: 'YJ3' },
  { head: '第三次预计完成率', cell: 'RATIO3' },
];
/** @outside 第三次次 */
const rounds = ['第一次预计（5号）', '第二次预计（15号）', '第三次次预计（25号）'];
const sumAndLines = [{ key: 'SUM', name: '合计' }, ...lines];

const inRounds = (figures: readonly { key: string; name: string }[]): Columns =>
  rounds.flatMap((group, at) =>
    figures.map(({ key, name }) => ({ group, head: name, cell: key + (at + 1), width: 64 })),
  );
/** The offices again, with what their dealers expect of each line. @outside The offices are headed 经销商. */
export const lineColumns: Columns = [
  { head: '经销商', cell: 'VORGTEXT', width: 110 },
  { head: '销量目标', cell: 'MB', width: 72 },
  ...inRounds([...sumAndLines, { key: 'RATIO', name: '完成率' }]),
];
/** The dealers of one office. */
export const dealerColumns: Columns = [
  { head: '经销商', cell: 'VDEALERTEXT', width: 124 },
  { head: '目标销量', cell: 'MB', width: 72 },
  ...inRounds(sumAndLines),
];
