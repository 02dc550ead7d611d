import type { ComponentChildren } from 'preact';
import { color10, color11 } from '../../common/charts/colours';
import { type Figure, stockRatios } from '../../common/charts/numbers';
import { ChartRow } from '../../common/charts/panel';
import { stockBar, trend } from '../../common/charts/pictures';
import { Block } from '../board';
import { lines } from '../measures';
import type { Question } from '../question';

type Row = Record<string, Figure>;
type Rows = readonly Row[];
export type Stock = Partial<Record<string, Row[]>>;
type Kind = (typeof kinds)[number]['key'];

/** The maker's own stock, and what dealers have bought. The fields of the bands are the nation's, then a company's. */
const kinds = [
  {
    key: 'cj',
    name: '厂家库存',
    bands: [
      ['正常库存', 'NOTHERQTY', 'VCOUNTS'],
      ['超期库存', 'NOTHERQTY0', 'VCOUNTSNOT'],
    ],
  },
  {
    key: 'md',
    name: '买断库存',
    bands: [
      ['0-3月', 'NOTHERQTY1', 'NQTYCOUNTS1'],
      ['3-6月', 'NOTHERQTY2', 'NQTYCOUNTS2'],
      ['>6月', 'NOTHERQTY3', 'NQTYCOUNTS3'],
    ],
  },
] as const;

interface StockRow {
  /** Without one, the track is empty. */
  row: Row | undefined;
  figures: Record<'总库存' | '存销比', string | number>;
}
/** A lying bar for each name, once for either kind of stock. */
export function stockOf(
  stock: Question<Stock>,
  scope: 'all' | 'lc',
  names: readonly { name: string }[],
  read: (data: Stock | undefined, kind: Kind, at: number) => StockRow,
) {
  const bars = kinds.map(({ key, bands }) =>
    names.map(({ name }, at) =>
      stock.chart((data) => {
        const { row } = read(data, key, at);
        const values = bands.map(([band, ...fields]) => ({
          name: band,
          value: row?.[fields[scope === 'all' ? 0 : 1]] ?? '',
        }));
        // Only the first of the bars names the bands.
        return stockBar({ name, bands: values, legend: at === 0 });
      }),
    ),
  );
  return ({ note }: { note?: ComponentChildren }) => (
    <>
      {kinds.map(({ key, name: kind }, block) => (
        <Block key={key} title={`库存-${kind}`} note={block === 0 && note}>
          {names.map(({ name }, at) => (
            <ChartRow
              key={name}
              id={key + at}
              label={`${name}${kind}`}
              chart={bars[block]![at]!}
              figures={read(stock.data.value, key, at).figures}
            />
          ))}
        </Block>
      ))}
    </>
  );
}
/** For a tip on one of them at a time. */
export const stockBars = kinds.flatMap(({ key }) => [0, 1, 2, 3].map((at) => key + at));

const lineOf = (rows: Rows = [], name: string) => rows.findLast(({ VPX }) => VPX === name);
/** A product line's stock, and for how many months of its sales it lasts. */
export function lineStock(data: Stock | undefined, kind: Kind, at: number): StockRow {
  if (!data) return { row: undefined, figures: { 总库存: '-', 存销比: '-' } };
  const { name } = lines[at]!;
  const row = lineOf(data[`stock_lc_${kind}kc`], name);
  const stock = row?.NQTYCOUNTS || 0;
  const sales = lineOf(data.stock_lc_aak, name)?.NQTYCOUNTS;
  return { row, figures: { 总库存: stock, 存销比: row ? stockRatios.companyDetail(stock, sales) : 0 } };
}

const monthsOf = (rows: Rows) => rows.map(({ MM }) => `${MM}月`);
export const stockMonths = (rows: Rows = []) => [
  ...trend({ names: monthsOf(rows), series: { 库存: rows.map(({ NQTY }) => NQTY) }, colors: [color10, color11] }),
  { legend: { show: false }, grid: { top: 15 } },
];
/** Overdue vehicles, and their share of the stock. */
export const overdueMonths = (rows: Rows = [], field: string) =>
  trend({
    names: monthsOf(rows),
    series: { 超期库存: rows.map((row) => row[field]) },
    line: { 超期比例: rows.map(({ QS }) => QS) },
    colors: [color10, color11],
  });
