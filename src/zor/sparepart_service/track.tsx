import './track.css';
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
import { makeReading, Read } from '../../common/ui/reading';
import type { Stage } from './services';

const icons: Record<string, LucideIcon> = {
  '01': ClipboardList,
  '02': ClipboardCheck,
  '03': Factory,
  '04': Warehouse,
  '05': Truck,
  '06': PackageCheck,
};

type Mark = 'passed' | 'current' | 'pending';
/** Marks how far an order has come. When its state is none of these stages, it has passed them all. */
export function marksOf(stages: readonly Pick<Stage, 'vStatus'>[], currState?: string): Mark[] {
  const now = stages.findIndex(({ vStatus }) => vStatus === currState);
  return stages.map((_, at) => {
    if (at === now) return 'current';
    return now < 0 || at < now ? 'passed' : 'pending';
  });
}

export const makeTrack = (vBillNo = '') =>
  makeReading(async () => {
    const answer = await call('/SparepartService/GetSparepartTrackDetail', { vBillNo });
    return answer.ok && (answer.reply.data ?? {});
  });

interface Props {
  of: ReturnType<typeof makeTrack>;
  /** What a tap does, for the stages that can be opened. */
  opens?: (stage: Stage) => (() => unknown) | undefined;
}
export const Stages = ({ of, opens }: Props) => (
  <Read of={of}>
    {({ currState, trackList = [] }) =>
      trackList.length ? (
        <StageList stages={trackList} currState={currState} opens={opens} />
      ) : (
        <Empty>暂无跟踪信息</Empty>
      )
    }
  </Read>
);

interface StageListProps extends Pick<Props, 'opens'> {
  stages: Stage[];
  currState?: string;
}
function StageList({ stages, currState, opens }: StageListProps) {
  const marks = marksOf(stages, currState);
  return (
    <ol class="stages">
      {stages.map((stage, at) => {
        const { vStatus = '', vStatusName, dStatusTime, vRemark } = stage;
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
