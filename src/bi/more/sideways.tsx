import { ChevronLeft, ChevronRight } from 'lucide-preact';
import { chartIn } from '../../common/charts/library';
import { Icon } from '../../common/ui/pieces';

interface Zoomed {
  xAxis: [{ data: unknown[] }];
  dataZoom: [{ startValue: number; endValue: number }];
}
/** A chart that is wider than the phone goes on by a whole window, as it does by swiping. */
function move(id: string, way: -1 | 1) {
  const chart = chartIn(document.getElementById(id));
  if (!chart) return;
  const { xAxis, dataZoom } = chart.getOption() as unknown as Zoomed;
  const { startValue: from, endValue: to } = dataZoom[0];
  const shown = to - from + 1;
  const startValue = Math.max(0, Math.min(from + way * shown, xAxis[0].data.length - shown));
  chart.dispatchAction({ type: 'dataZoom', startValue, endValue: startValue + shown - 1 });
}
export const Sideways = ({ id }: { id: string }) => (
  <p class="sideways">
    <button type="button" aria-label="向前" onClick={() => move(id, -1)}>
      <Icon icon={ChevronLeft} small />
    </button>
    <button type="button" aria-label="向后" onClick={() => move(id, 1)}>
      <Icon icon={ChevronRight} small />
    </button>
  </p>
);
