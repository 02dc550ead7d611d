import './charts.css';
import { effect, type ReadonlySignal, type Signal, useComputed } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { Empty, Failed, Segments, Waiting } from '../ui/pieces';
import { chartIn, draw, library, loadLibrary } from './library';
import { type ChartOption, merge } from './records';

/** What a panel shows: records to draw, put together in order, or what stands in their place. */
export type Chart = readonly ChartOption[] | 'waiting' | { failed: string; onRetry: () => unknown };

interface ChartPanelProps {
  chart: ReadonlySignal<Chart>;
  /** What is drawn here, for those who can't see it. */
  label: string;
  /** Names the chart for `promptShowOrHidden`. */
  id?: string;
  height?: number;
}

const hasData = ({ series }: ChartOption) => [series].flat().some((one) => (one as { data?: unknown[] })?.data?.length);

/** One area that keeps its chart for the life of the screen, whatever is drawn in it and however large it is. */
export function ChartPanel({ chart, label, id, height = 180 }: ChartPanelProps) {
  const area = useRef<HTMLDivElement>(null);
  const picture = useComputed(() => {
    const now = chart.value;
    return Array.isArray(now) ? merge(...now) : undefined;
  });
  useEffect(() => keep(area.current!, picture, height), []);
  return (
    <div class="chart" style={`height: ${height}px`}>
      <div class="chart-area" ref={area} id={id} role="img" aria-label={label} />
      <Instead chart={chart} picture={picture} />
    </div>
  );
}

function Instead({
  chart,
  picture,
}: {
  chart: ReadonlySignal<Chart>;
  picture: ReadonlySignal<ChartOption | undefined>;
}) {
  const now = chart.value;
  if (typeof now === 'object' && 'failed' in now) return <Failed onRetry={now.onRetry}>{now.failed}</Failed>;
  if (picture.value && !hasData(picture.value)) return <Empty />;
  if (library.value === 'failed') return <Failed onRetry={loadLibrary} />;
  return picture.value && library.value ? null : <Waiting />;
}

function keep(area: HTMLElement, picture: ReadonlySignal<ChartOption | undefined>, height: number) {
  const stopDrawing = effect(() => {
    if (typeof library.value !== 'object') return;
    // Made while the reply is under way.
    if (!chartIn(area))
      library.value.init(area, { textStyle: { fontFamily: getComputedStyle(document.body).fontFamily } });
    if (picture.value) draw(area, picture.value, height);
  });
  // Shown at last, or the phone was turned.
  const sizes = new ResizeObserver(() => {
    const chart = chartIn(area);
    const fits = chart?.getWidth() === area.clientWidth && chart.getHeight() === area.clientHeight;
    if (!fits && area.clientWidth) chart?.resize();
  });
  sizes.observe(area);
  return () => {
    stopDrawing();
    sizes.disconnect();
    chartIn(area)?.dispose();
  };
}

interface ChartRowProps extends ChartPanelProps {
  figures: Record<string, string | number>;
}
/** A chart with its figures beside it, each under its name. */
export const ChartRow = ({ figures, height = 48, ...panel }: ChartRowProps) => (
  <div class="chart-row">
    <ChartPanel {...panel} height={height} />
    {Object.entries(figures).map(([name, figure]) => (
      <span key={name}>
        <small>{name}</small>
        <b>{figure}</b>
      </span>
    ))}
  </div>
);

export type Range = 'week' | 'month';
/** Chooses between the last week and the last month; the screen's chart follows its signal. */
export const RangeSwitch = ({ range }: { range: Signal<Range> }) => (
  <Segments
    active={range.value}
    onChoose={(chosen) => {
      range.value = chosen;
    }}
    tabs={[
      { key: 'week', name: '周' },
      { key: 'month', name: '月' },
    ]}
  />
);
