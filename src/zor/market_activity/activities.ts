import type { TagKind } from '../../common/ui/pieces';
import { stampedPicture } from '../stamped_picture';
import type { ActivityPhoto } from './services';

/** Market activities: what a dealer plans and holds, and how he proves it. */

export const activityName = ({ VLEVELNAME, VACTIVITYFORM }: { VLEVELNAME?: string; VACTIVITYFORM?: string }) =>
  [VLEVELNAME, VACTIVITYFORM].filter(Boolean).join('  ');

/** How far a report has come: "" and "00" are open. */
export const uploadState = (state = ''): { name: string; kind: TagKind } =>
  ['', '00'].includes(state) ? { name: '待上传', kind: 'waiting' } : { name: '已上传', kind: 'done' };

export const activityPicture = (photo: ActivityPhoto, folder = 'MarketActivityImage') => {
  const { IMGID = '', VTYPE, DTSTAMP = '' } = photo;
  return stampedPicture({
    id: IMGID,
    stamp: DTSTAMP,
    folder,
    endurl: '/MarketActivity/DownloadActivityFile',
    before: { businessId: IMGID },
    behind: { vtype: VTYPE },
  });
};
