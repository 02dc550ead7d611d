/** Dealers, business offices or refit factories, ranked by their sales of one month. */
import { signal } from '@preact/signals';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { Empty, Segments } from '../../../common/ui/pieces';
import type { Column } from '../../../common/ui/wide_table';
import { openEMPWindow } from '../../../common/windows';
import { biSettings } from '../../bi_app_settings';
import { changeKind } from '../../board';
import type { TabParams } from '../../months';
import { type Picked, type PickItem, pickFrom, pickOf } from '../../pickers';
import { Answered, question } from '../../question';
import { signOf } from '../../top100/rank';
import {
  dealerSearch,
  figure,
  MonthTable,
  monthTable,
  officeSales,
  officeSearch,
  type Row,
  rate,
} from '../../top100/table';

declare module '../../../common/windows' {
  interface Screens {
    'bi/views/top100/home': { params: TabParams; events: Pick<Picked, 'setDate' | 'setPXType' | 'setAmountType'> };
  }
}

const lines = question('/SalQuery/GetTopPXType', ({ datalist = [] }) =>
  datalist.map(({ CODE = '', VALUE = '' }) => ({ CODE, VALUE })),
);
const line = signal({ CODE: '', VALUE: '' });
const areas = ['全国', '东部', '西部'].map((text): PickItem => ({ data_options: text, text }));
const area = signal(areas[0]!);
/** Refit factories are ranked for tippers or for special vehicles. */
const refit = signal<'ZX' | 'ZY'>('ZX');

/** A column that tells of a change: green for a rise, red for a fall. */
const moved = (column: typeof figure, head: string, field: string): Column<Row> => ({
  ...column(head, field),
  colour: (row) => changeKind(signOf(row[field])),
});
const number: Column<Row> = { head: '序号', cell: 'RR', width: 44 };
const table = monthTable({
  ask: (page, vsearchetext, order) =>
    call('/SalQuery/GetTopPXDataN', {
      ...page,
      vrequire: page.type === '3' ? refit.peek() : '',
      vsearchetext,
      pxtype: line.peek().CODE,
      VAREA: area.peek().text,
      ...order,
    }),
  size: 100,
  kinds: {
    1: {
      name: '经销商',
      search: dealerSearch,
      fixed: 2,
      onRow: openDealer,
      columns: [
        number,
        { head: '经销商', cell: 'VDEALERTEXT', width: 116 },
        { head: '区域', cell: 'VAREATEXT', width: 120 },
        figure('STD数量', 'NSTD'),
        figure('STD排名', 'NSTDRANKING'),
        moved(figure, '排名变化', 'NSTDRANCHANGED'),
        figure('STD年累', 'ALLSTD'),
        figure('STD年累排名', 'RNSTD'),
        figure('AAK数量', 'NAAK'),
        figure('AAK排名', 'NAAKRANKING'),
        moved(figure, 'AAK排名变化', 'NAAKRANCHANGED'),
        figure('AAK年累', 'ALLNAAK'),
        figure('AAK年累排名', 'RNAAK'),
        rate('STD贡献度', 'NSTDDEVOTED'),
        moved(rate, 'STD贡献度变化', 'NSTDDEVCHANGED'),
        rate('AAK贡献度', 'NAAKDEVOTED'),
        moved(rate, 'AAK贡献度变化', 'NAAKDEVCHANGED'),
      ],
    },
    2: {
      name: '商代处',
      search: officeSearch,
      fixed: 2,
      columns: [number, { head: '商代处', cell: 'VORGTEXT', width: 100 }, ...officeSales],
    },
    3: {
      name: '委改厂',
      search: '请输入委改厂名称',
      fixed: 2,
      columns: [
        number,
        { head: '委改厂', cell: 'VREFORMTEXT', width: 116 },
        figure('月平均天数', 'NDAY1'),
        figure('年平均天数', 'NDAY2'),
        figure('入库委改车辆', 'NQTY1'),
        figure('在库数量', 'NQTY2'),
        figure('月委改车辆', 'NQTY3'),
        figure('待委改底盘数量', 'NQTY4'),
        figure('年累计委改量', 'NQTY5'),
      ],
    },
  },
  onKind: () => {
    refit.value = 'ZX';
  },
});
const isRefit = () => table.kind.value === '3';

/** In a window with a name of its own, since the same page is a tab of the dashboards too. */
function openDealer({ VAREATEXT = '', VDEALERTEXT = '', VDEALERCODE = '' }: Row) {
  const dealer = {
    vdealerArea: VAREATEXT,
    vdealerName: VDEALERTEXT,
    vdealercode: VDEALERCODE,
    vCurDate: table.month.peek(),
    vpxtype: line.peek().CODE,
    varea: area.peek().text,
  };
  openEMPWindow('bi/views/top100/detail', dealer, { name: 'dealer' });
}

async function start() {
  const [first] = (await lines.ask({}, { mask: false })) ?? [];
  if (!first) return;
  line.value = first;
  table.query();
}

const choices = () => [
  {
    name: '区域',
    value: area.value.text,
    onTap: () =>
      pickFrom({ selectType: 'group_area', name: area.peek().text, value: area.peek().data_options, data: areas }),
  },
  {
    name: '品系',
    value: line.value.VALUE,
    onTap: lines.data.value?.length
      ? () => pickOf({ pxType: line.peek().CODE || line.peek().VALUE, pxTypeList: lines.data.peek() })
      : undefined,
  },
];

screen('bi/views/top100/home', {
  settings: biSettings,
  initLoading: start,
  on: {
    setDate: table.setDate,
    setPXType({ px: CODE, pxName: VALUE }) {
      if (CODE === line.peek().CODE) return;
      line.value = { CODE, VALUE };
      table.query();
    },
    setAmountType({ amountType: data_options, amountTypeName: text, selectType }) {
      if (selectType !== 'group_area') return;
      // @outside The same area again is asked for anew, unlike the same product line.
      area.value = { data_options, text };
      table.query();
    },
  },
  view: () => (
    <MonthTable
      of={table}
      tabless={!lines.data.value?.length}
      choices={isRefit() ? [] : choices()}
      side={
        isRefit() && (
          <Segments
            active={refit}
            onChoose={() => table.query()}
            tabs={[
              { key: 'ZX', name: '自卸' },
              { key: 'ZY', name: '专用' },
            ]}
          />
        )
      }
    >
      <Answered of={lines} onRetry={start}>
        {() => <Empty>暂无信息</Empty>}
      </Answered>
    </MonthTable>
  ),
});
