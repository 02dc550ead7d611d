import './delivery.css';
import { computed, type Signal, signal } from '@preact/signals';
import { lineChart, pieChart } from '../../common/charts/builders';
import { color7, colorList, textColor } from '../../common/charts/colours';
import { type Chart, ChartPanel } from '../../common/charts/panel';
import { promptShowOrHidden } from '../../common/charts/switching';
import { call } from '../../common/requests';
import type { Entry } from '../../common/ui/entries';
import { SelectRow } from '../../common/ui/list_pop';
import { Card, Failed, Page, Row, Segments, Waiting } from '../../common/ui/pieces';
import { openEMPWindow } from '../../common/windows';
import type { DeliveryRole } from './roles';
import type { Counts, StageName } from './services';

/** How many vehicles wait at each stage of their delivery, and how that went lately. */

interface Stage {
  code: string;
  name: string;
  /** The reply's fields with the stage's count and its trend. */
  count: `${StageName}Count`;
  trend: `${StageName}List`;
  /** How full the stage's ring is drawn. This is no figure: it only makes the stages look different. */
  share: number;
}
const stages: readonly Stage[] = [
  { code: '00', name: '待入基地', count: 'vDRKCount', trend: 'vDRKList', share: 65 },
  { code: '01', name: '待出基地', count: 'vDCKCount', trend: 'vDCKList', share: 60 },
  { code: '02', name: '一次发运', count: 'vFirstCount', trend: 'vFirstList', share: 55 },
  { code: '03', name: '委改周期', count: 'vWHCount', trend: 'vWHList', share: 40 },
  { code: '04', name: '二次发运', count: 'vSecondCount', trend: 'vSecondList', share: 45 },
];
const families = [
  { key: 'QY', name: '牵引' },
  { key: 'ZH', name: '载货' },
  { key: 'ZX', name: '自卸' },
  { key: 'ZY', name: '专用' },
] as const;
export type Family = (typeof families)[number]['key'];

type Trend = NonNullable<Counts['vDRKList']>;
type Organisation = DeliveryRole & Entry;

const ringOf = (share: number, count: string): Chart => [
  pieChart([{ value: share }, { value: 100 - share }], colorList, textColor),
  { title: { text: count }, tooltip: { show: false } },
];
function lineOf(points: Trend): Chart {
  const kit = lineChart(
    points.map(({ text = '' }) => ({ name: text })),
    color7,
  );
  const line = {
    ...kit.series[0],
    // Given here, as `lineChart` would leave out the figure of a single day.
    data: points.map(({ value }) => value),
    smooth: false,
    symbol: 'circle',
    symbolSize: 10,
    label: { show: true, position: 'top', fontSize: 11 },
  };
  const xAxis = { ...kit.xAxis, axisLabel: { color: '#5a6776', fontSize: 11, hideOverlap: true } };
  return [
    { ...kit, xAxis, legend: { show: false }, series: [line] },
    { grid: { top: 24, left: 4, right: 14 }, yAxis: { splitNumber: 3, minInterval: 1 } },
  ];
}

/** The screen for all vehicles, or with `family` for one family at a time. */
export function makeStatistics({ vRoleType = '', vRoleID = '' }: Partial<DeliveryRole>, family?: Signal<Family>) {
  /** A dealer has nobody below him to choose from. */
  const chooses = vRoleType !== '' && vRoleType !== '04';
  const organisations = signal<Organisation[]>([]);
  const own: Organisation = { vRoleType, vRoleID, code: '', text: '' };
  const chosen = signal<Organisation | null>(own);
  const counts = signal<Counts | null>(null);
  const failed = signal(false);
  let question = 0;

  const charts = stages.map(({ count, trend, share }) => ({
    ring: computed(() => ringOf(share, counts.value?.[count] ?? '0')),
    line: computed(() => lineOf(counts.value?.[trend] ?? [])),
  }));

  async function getSelectList() {
    const answer = await call('/TrackingVehicle/GetVehicleDeliveryDict', { vType: vRoleType, vID: vRoleID });
    if (!answer.ok) return false;
    const { dictList = [] } = answer.reply.data ?? {};
    organisations.value = dictList.map(({ VROLETYPE = '', VROLEID = '', VNAME = '' }) => ({
      vRoleType: VROLETYPE,
      vRoleID: VROLEID,
      code: `${VROLETYPE} ${VROLEID}`,
      text: VNAME,
    }));
    chosen.value = organisations.value[0] ?? own;
    return true;
  }
  async function getData() {
    const asked = ++question;
    // The old counts belong to another choice, so they go at once.
    counts.value = null;
    failed.value = false;
    const organisation = chosen.peek()!;
    const answer = await call('/TrackingVehicle/GetVehicleDeliveryCount', {
      vRoleType: organisation.vRoleType,
      vRoleID: organisation.vRoleID,
      vSeriesCode: family?.peek() ?? '',
    });
    if (asked !== question) return;
    failed.value = !answer.ok;
    if (answer.ok) counts.value = answer.reply.data ?? {};
  }
  async function initLoading() {
    failed.value = false;
    if (!chooses || organisations.peek().length || (await getSelectList())) return getData();
    failed.value = true;
  }

  function changeNavType(key: Family) {
    family!.value = key;
    getData();
  }
  function goDetail({ code, name }: Stage) {
    const organisation = chosen.peek()!;
    const title: string[] = [];
    if (family) title.push(families.find(({ key }) => key === family.peek())!.name);
    if (chooses) title.push(organisation.text || '全部');
    // @outside Of a family, the first stage goes without its name.
    title.push(family && code === '00' ? '' : name);
    const isDealer = organisation.vRoleType === '03' || organisation.vRoleType === '04';
    openEMPWindow(
      isDealer ? 'zor/views/car_check/delivery_dealer_detail' : 'zor/views/car_check/delivery_dealer_list',
      {
        vRoleType: organisation.vRoleType,
        vRoleID: organisation.vRoleID,
        title: title.join('—'),
        vPointCode: code,
        ...(family && { vSeriesCode: family.peek() }),
      },
    );
  }

  // When one trend is tapped, it shows its figures, and the other trends hide theirs.
  promptShowOrHidden(stages.map(({ code }) => `trend${code}`));
  const StageCard = ({ stage, at }: { stage: Stage; at: number }) => (
    <Card>
      <Row label={stage.name} onTap={() => goDetail(stage)}>
        {counts.value?.[stage.count] ?? 0} 辆
      </Row>
      <div class="stage-charts">
        <ChartPanel label={`${stage.name}数量`} chart={charts[at]!.ring} height={104} />
        <ChartPanel id={`trend${stage.code}`} label={`${stage.name}趋势`} chart={charts[at]!.line} height={120} />
      </div>
    </Card>
  );
  const Stages = () => {
    if (!counts.value) return failed.value ? <Failed onRetry={initLoading} /> : <Waiting />;
    return (
      <>
        {stages.map((stage, at) => (
          <StageCard key={stage.code} stage={stage} at={at} />
        ))}
      </>
    );
  };
  const view = () => (
    <Page>
      {family && <Segments again tabs={families} active={family.value} onChoose={changeNavType} />}
      {chooses && (
        <Card>
          <SelectRow label="组织" entries={organisations.value} chosen={chosen} onPick={getData} />
        </Card>
      )}
      <Stages />
    </Page>
  );
  return { initLoading, view };
}
