import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import { color10, color11 } from '../../common/charts/colours';
import { type Figure, shown, stockRatios } from '../../common/charts/numbers';
import { ChartPanel, ChartRow } from '../../common/charts/panel';
import { stockBar, trend } from '../../common/charts/pictures';
import { Icon } from '../../common/ui/pieces';
import { Block } from '../board';
import { lines } from '../measures';
import type { Measured } from './measured';

/** A product line by its name, in this month. */
interface Line {
  VPX: string;
  NQTYCOUNTS?: Figure;
  /** The factory's: in time, and overdue. */
  VCOUNTS?: Figure;
  VCOUNTSNOT?: Figure;
  /** The dealers': up to three months old, up to six, older. */
  NQTYCOUNTS1?: Figure;
  NQTYCOUNTS2?: Figure;
  NQTYCOUNTS3?: Figure;
}
/** A month of the year. */
interface Month {
  MM?: Figure;
  NQTY?: Figure;
  /** Overdue at the factory, and its share in percent; the same at the dealers'. */
  NOTHERQTY0?: Figure;
  QS?: Figure;
  NOTHERQTY3?: Figure;
  QS2?: Figure;
}
export interface StockFigures {
  stock_cjkc_z?: Line[];
  stock_mdkc_z?: Line[];
  /** What is sold, to measure the stock by. */
  stock_aak?: Line[];
  stock_cjcq?: Month[];
  stock_mdcq?: Month[];
  stock_cjkc?: Month[];
  stock_mdkc?: Month[];
}

type Owner = 'cjkc' | 'mdkc';
const owners = [
  { key: 'cjkc', name: '厂家' },
  { key: 'mdkc', name: '买断' },
] as const;
export function lineOf(data: StockFigures | undefined, owner: Owner, name: string) {
  const own = (rows: Line[] = []) => rows.find(({ VPX }) => VPX === name);
  const line = own(data?.[`stock_${owner}_z`]);
  const bands =
    owner === 'cjkc'
      ? { 正常库存: line?.VCOUNTS, 超期库存: line?.VCOUNTSNOT }
      : { '0-3月': line?.NQTYCOUNTS1, '3-6月': line?.NQTYCOUNTS2, '>6月': line?.NQTYCOUNTS3 };
  const ratio = line ? stockRatios.regionDetail(line.NQTYCOUNTS, own(data?.stock_aak)?.NQTYCOUNTS) : '-';
  return {
    bands: line && Object.entries(bands).map(([name, value]) => ({ name, value })),
    figures: { 总库存: shown(line?.NQTYCOUNTS), 存销比: ratio },
  };
}

const monthly = (rows: Month[] = [], name: string, field: keyof Month, share?: keyof Month) =>
  trend({
    names: rows.map(({ MM }) => `${MM}月`),
    series: { [name]: rows.map((row) => row[field]) },
    line: share && { 超期比例: rows.map((row) => row[share]) },
    colors: [color10, color11],
  });

/** Each line's stock now, or how the stock has grown; the view stays whatever else is chosen. */
export function stockBlocks({ data, chart, dealers }: Measured<StockFigures>) {
  const trends = signal(false);
  const rows = owners.map(({ key }) =>
    lines.map(({ name }, at) =>
      chart((data) => {
        const { bands } = lineOf(data, key, name);
        return bands && stockBar({ name, bands, legend: at === 0 });
      }),
    ),
  );
  const months = {
    厂家超期: chart(({ stock_cjcq }) => monthly(stock_cjcq, '超期库存', 'NOTHERQTY0', 'QS')),
    买断超期: chart(({ stock_mdcq }) => monthly(stock_mdcq, '超期库存', 'NOTHERQTY3', 'QS2')),
    厂家库存: chart(({ stock_cjkc }) => monthly(stock_cjkc, '厂家库存', 'NQTY')),
    买断库存: chart(({ stock_mdkc }) => monthly(stock_mdkc, '买断库存', 'NQTY')),
  };
  const turn = (name: string) => (
    <button type="button" class="more" onClick={() => (trends.value = !trends.peek())}>
      {name}
      <Icon icon={ChevronRight} small />
    </button>
  );
  const Lines = () =>
    owners.map(({ key, name: owner }, group) => (
      <Block
        key={key}
        title={`库存-${owner}库存`}
        note={
          group === 0 && (
            <>
              {turn('趋势')}
              {dealers}
            </>
          )
        }
      >
        {lines.map(({ key: line, name }, at) => (
          <ChartRow
            key={line}
            id={`chart${group * 4 + at}`}
            label={`${name}${owner}库存`}
            chart={rows[group]![at]!}
            height={at === 0 ? 48 : 32}
            figures={lineOf(data(), key, name).figures}
          />
        ))}
      </Block>
    ));
  const Trends = () =>
    Object.entries(months).map(([name, own], at) => (
      <Block key={name} title={`库存-${name}`} note={at === 0 && turn('明细')}>
        <ChartPanel id={`chart${8 + at}`} label={name} chart={own} />
      </Block>
    ));
  return () => <>{trends.value ? <Trends /> : <Lines />}</>;
}
