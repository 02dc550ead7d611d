/** What lies behind the older dashboard's totals: each series' part. */
import { signal } from '@preact/signals';
import { ChevronRight } from 'lucide-preact';
import { fractionCut, fractionRounded, planCompletion } from '../../../common/charts/numbers';
import { Empty, Facts, Icon, Tabs } from '../../../common/ui/pieces';
import { openEMPWindow, paramsOf } from '../../../common/windows';
import { Block } from '../../board';
import { lengths, type TabName } from '../../legacy/overview';
import { count, PlantBoard, plantScreen } from '../../legacy/plant';
import type { Plant, Row } from '../../legacy/services';

const tabs = (['STD', 'AAK', '库存', '排产'] as const).map((key) => ({ key, name: key }));
const asked = paramsOf('bi/views/Home/home_sales_detail').tabName;
const active = signal<TabName>(tabs.find(({ key }) => key === asked)?.key ?? 'STD');

const Figures = ({ of }: { of: Record<string, string | number> }) => (
  <div class="figures">
    {Object.entries(of).map(([name, figure]) => (
      <div key={name} class="figure">
        <small>{name}</small>
        <b>{figure}</b>
      </div>
    ))}
  </div>
);

function Sales({ name, of }: { name: 'STD' | 'AAK'; of: Plant }) {
  const [totals] = of.MBI_SalesOverview ?? [];
  const [day, month, plan] = ['AMOUNTDAY', 'AMOUNTMONTH', 'PLANMONTH'].map((field) => count(totals, name + field));
  const rows = (of.MBI_StdAaKOverview ?? []).filter(({ TYPE }) => TYPE === name);
  const percent = name === 'STD' ? fractionCut : fractionRounded;
  const openModels = (PDTSERIES: string) =>
    openEMPWindow('bi/views/Home/home_sales_focuscar', { PDTSERIES, STD_AAK: name });
  return (
    <>
      <section class="card two-figures">
        <Figures
          of={{ '当日累数/当月累数/计划数': `${day}/${month}/${plan}`, 计划完成率: `${planCompletion(month, plan)}%` }}
        />
      </section>
      {rows.map((row, at) => {
        const series = String(row.PDTSERIES ?? '');
        const done = planCompletion(row.STDAMOUNTMONTH, row.STDPLANMONTH);
        const models = (
          <button type="button" class="series-link" onClick={() => openModels(series)}>
            关注车型
            <Icon icon={ChevronRight} small />
          </button>
        );
        return (
          <div key={at} class="series">
            <Block title={series} note={models}>
              <Facts of={{ '月累数/计划数': `${count(row, 'STDAMOUNTMONTH')}/${count(row, 'STDPLANMONTH')}` }} />
              <Figures
                of={{
                  [`${name}同比`]: percent(row.STDYEAR),
                  [`${name}环比`]: percent(row.STDMOM),
                  计划完成率: done === '+∞' ? done : `${done}%`,
                }}
              />
            </Block>
          </div>
        );
      })}
      {!rows.length && <Empty />}
    </>
  );
}

interface Subject {
  rows: readonly Row[] | undefined;
  /** What the totals and each series call the two figures. */
  fields: readonly [field: string, total: string, name: string][];
  side: string;
}
/** Two figures side by side, in all and for each series. */
function Amounts({ totals, rows = [], fields, side }: Subject & { totals: Row | undefined }) {
  return (
    <>
      <section class="card two-figures">
        <Figures of={Object.fromEntries(fields.map(([field, total]) => [total, count(totals, field)]))} />
      </section>
      {rows.map((row, at) => {
        const figures = fields.map(([field]) => count(row, field));
        return (
          <Block key={at} title={String(row.PDTSERIES ?? '')} note={side}>
            <div class="two-bars">
              <span>
                {lengths(figures[0], figures[1], 0).map((long, bar) => (
                  <i key={bar} style={{ '--long': long }} />
                ))}
              </span>
              {fields.map(([field, , name], at) => (
                <div key={field}>
                  <small>{name}</small>
                  <b>{figures[at]}</b>
                </div>
              ))}
            </div>
          </Block>
        );
      })}
      {!rows.length && <Empty />}
    </>
  );
}

const subjects = {
  库存: (of: Plant): Subject => ({
    rows: of.MBI_Inventory,
    fields: [
      ['COMPANYREPERTORY', '当前公司库存', '公司库存'],
      ['BUYOUTREPERTORY', '当前买断库存', '买断库存'],
    ],
    side: '库存买断',
  }),
  排产: (of: Plant): Subject => ({
    rows: of.MBI_ProductionPlan,
    fields: [
      ['PROPLANAMOUNT', '当前排产总数', '当日排产数'],
      ['MONTHPROPLANAMOUNT', '排产月已排产数', '排产月总数'],
    ],
    side: '当日月排',
  }),
};

plantScreen('bi/views/Home/home_sales_detail', () => (
  <PlantBoard title="详情" top={<Tabs tabs={tabs} active={active} />}>
    {(figures) => {
      const tab = active.value;
      return tab === 'STD' || tab === 'AAK' ? (
        <Sales name={tab} of={figures} />
      ) : (
        <Amounts key={tab} totals={figures.MBI_SalesOverview?.[0]} {...subjects[tab](figures)} />
      );
    }}
  </PlantBoard>
));
