import { type CallOptions, call } from '../../common/requests';
import type { TagKind } from '../../common/ui/pieces';
import { findIn, newStamp } from '../../common/ui/submit';
import type { Appointment } from './services';

export const states: Record<string, { name: string; kind: TagKind }> = {
  '00': { name: '待确认', kind: 'waiting' },
  '10': { name: '已确认', kind: 'done' },
  '20': { name: '确认失败', kind: 'wrong' },
};

/** The save that decides whether a booked test drive will take place. Only one that will not has a reason and another day. */
export const decide = (
  { vApptId = '', vUpdateOn = '' }: Appointment,
  { vExperience, vReasonDesc = '', vDadvise = '' }: { vExperience: string; vReasonDesc?: string; vDadvise?: string },
) => ({
  post: (quiet: CallOptions) =>
    call('/TestDrive/SaveApptDriveInfo', { vApptId, vExperience, vReasonDesc, vDadvise, vUpdateOn }, quiet),
  proof: newStamp(
    (quiet: CallOptions) => findIn(call('/TestDrive/GetApptDriveListById', { vApptId }, quiet), ({ data }) => data),
    'vUpdateOn',
    { vUpdateOn, vExperience, vReasonDesc, dAdvise: vDadvise },
  ),
});
