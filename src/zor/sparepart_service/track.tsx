import './track.css';
import { signal } from '@preact/signals';
import {
  ChevronRight,
  CircleDot,
  ClipboardCheck,
  ClipboardList,
  Factory,
  type LucideIcon,
  PackageCheck,
  Truck,
  Warehouse,
} from 'lucide-preact';
import { call } from '../../common/requests';
import { Empty, Icon } from '../../common/ui/pieces';

/** One of the stages that a spare-part order runs through, from its placing to the arrival of the parts. */
export interface Stage {
  vStatus: string;
  vStatusName: string;
  /** 1: there is more to read about it. */
  nClickFlag?: number | string;
  dStatusTime?: string;
  vRemark?: string;
}
const icons: Record<string, LucideIcon> = {
  '01': ClipboardList,
  '02': ClipboardCheck,
  '03': Factory,
  '04': Warehouse,
  '05': Truck,
  '06': PackageCheck,
};

type Mark = 'passed' | 'current' | 'pending';
/** How far an order has come. In a stage that isn't among them, it has passed them all. */
export function marksOf(stages: readonly Pick<Stage, 'vStatus'>[], currState: string): Mark[] {
  const now = stages.findIndex(({ vStatus }) => vStatus === currState);
  return stages.map((_, at) => (now < 0 || at < now ? 'passed' : at === now ? 'current' : 'pending'));
}

/** An order's track, asked for once. */
export function makeTrack(vBillNo = '') {
  const track = signal<{ currState: string; trackList?: Stage[] } | null>(null);
  return {
    track,
    async load() {
      const answer = await call('/SparepartService/GetSparepartTrackDetail', { vBillNo });
      if (answer.ok) track.value = answer.reply.data ?? { currState: '' };
    },
  };
}

interface Props {
  of: ReturnType<typeof makeTrack>;
  /** What a tap does, for the stages that can be opened. */
  opens?: (stage: Stage) => (() => unknown) | undefined;
}
export function Stages({ of: { track }, opens }: Props) {
  if (!track.value) return null;
  const { currState, trackList: stages = [] } = track.value;
  if (!stages.length) return <Empty>暂无跟踪信息</Empty>;
  const marks = marksOf(stages, currState);
  return (
    <ol class="stages">
      {stages.map((stage, at) => {
        const { vStatus, vStatusName, dStatusTime, vRemark } = stage;
        const open = opens?.(stage);
        const content = (
          <>
            <i>
              <Icon icon={icons[vStatus] ?? CircleDot} small />
            </i>
            <span>
              <b>{vStatusName}</b>
              {dStatusTime && <time>{dStatusTime}</time>}
              {vRemark && <small>{vRemark}</small>}
            </span>
            {open && <Icon icon={ChevronRight} small />}
          </>
        );
        return (
          <li key={at} class={`is-${marks[at]}`} aria-current={marks[at] === 'current' ? 'step' : undefined}>
            {open ? (
              <button type="button" onClick={open}>
                {content}
              </button>
            ) : (
              <div>{content}</div>
            )}
          </li>
        );
      })}
    </ol>
  );
}
