import { computed, signal } from '@preact/signals';
import { nextSort, type Sorted, sortRows } from '../sort';
import { ListEnd, pagedList } from './list';
import { Page, SearchRow, Tabs } from './pieces';
import type { States } from './states';
import { type Column, WideTable } from './wide_table';

interface Dealer {
  RR: number;
  VDEALERTEXT: string;
  NSTD: number;
  NCHANGED: number;
  NRATE: string;
}
const names = ['济南泉城重卡贸易', '青岛', '石家庄北方重型汽车销售服务有限责任公司', '郑州中原', '西安秦岭卡车'];
const dealer = (at: number): Dealer => ({
  RR: at + 1,
  VDEALERTEXT: names[at % names.length]!,
  NSTD: (at * 7919) % 5000,
  NCHANGED: ((at * 31) % 7) - 3,
  NRATE: `${(at * 37) % 130}.5`,
});
const dealers = (count: number) => Array.from({ length: count }, (_, at) => dealer(at));

const columns: Column<Dealer>[] = [
  { head: '序号', cell: 'RR', width: 48 },
  { head: '经销商', cell: 'VDEALERTEXT', width: 124, sort: true },
  { head: 'STD数量', cell: 'NSTD', sort: true },
  {
    head: '排名变化',
    cell: 'NCHANGED',
    sort: true,
    colour: ({ NCHANGED }) => (NCHANGED > 0 ? 'ok' : NCHANGED < 0 ? 'danger' : undefined),
  },
  { head: 'STD年累排名', cell: 'NSTD', sort: 'NALL' },
  { head: 'STD贡献度', cell: ({ NRATE }) => `${NRATE}%`, sort: 'NRATE' },
];
const estimate = ['第一次预计（5号）', '第二次预计（15号）'].flatMap((group) =>
  ['合计', '牵引', '载货', '自卸'].map((head): Column<Dealer> => ({ group, head, cell: 'NSTD' })),
);

const text = signal('');
const kind = signal('1');
const sorted = signal<Sorted | undefined>({ key: 'NSTD', way: 'desc' });
const all = signal(dealers(500));
const inOrder = computed(() => sortRows(all.value, sorted.value));
const list = (count: number) => {
  const rows = pagedList({
    size: 100,
    delay: 1000,
    fetch: async (page) => ({ ok: true, reply: { datalist: dealers(count).slice((page - 1) * 100, page * 100) } }),
  });
  rows.restart();
  return rows;
};
const [many, one, none] = [list(250), list(1), list(0)];
const top = (
  <>
    <Tabs
      active={kind}
      tabs={[
        { key: '1', name: '经销商' },
        { key: '2', name: '商代处' },
        { key: '3', name: '委改厂' },
      ]}
    />
    <SearchRow value={text} placeholder="请输入经销商名称/编码" onSearch={() => {}} />
  </>
);
const paged = (of: typeof many) => () => (
  <Page title="经销商" top={top}>
    <WideTable columns={columns} rows={of.rows.value} fixed={2} onRow={() => {}}>
      <ListEnd of={of} empty="暂无信息" />
    </WideTable>
  </Page>
);

export default {
  'page by page': paged(many),
  'one row': paged(one),
  empty: paged(none),
  'two heads': () => (
    <Page title="销量预计">
      <WideTable columns={[columns[1]!, columns[2]!, ...estimate]} rows={all.value} />
    </Page>
  ),
  'sorted on the phone': () => (
    <Page title="排名">
      <WideTable
        columns={columns}
        rows={inOrder.value}
        fixed={2}
        sorted={sorted.value}
        onSort={(key) => {
          sorted.value = nextSort(sorted.value, key);
        }}
      />
    </Page>
  ),
  'few columns': () => (
    <Page title="排名">
      <WideTable columns={columns.slice(0, 3)} rows={dealers(8)} fixed={2} />
    </Page>
  ),
} satisfies States;
