import type { TagKind } from '../../common/ui/pieces';
import { stampedPicture } from '../stamped_picture';
import { roleOf } from '../user';

/** Market activities: what a dealer plans and holds, and how he proves it. */

/** The dealer whose activities the user sees; "" leaves it to the service. */
export const zorDealerId = () => roleOf('dea')?.organisation.BUSSINESSID ?? '';

/** An activity as the reports know it. */
export interface Activity {
  /** The number of its plan. */
  VBILLNO: string;
  DBEGINDATE: string;
  DENDDATE: string;
  /** What kind of event it is. */
  VACTIVITYFORM: string;
  VACTIVITYLEVEL: string;
}
export const activityName = ({
  VLEVELNAME = '',
  VACTIVITYFORM = '',
}: {
  VLEVELNAME?: string;
  VACTIVITYFORM?: string;
}) => `${VLEVELNAME}  ${VACTIVITYFORM}`.trim();

/** How far a report has come: "" and "00" are open. */
export const uploadState = (state: unknown): { name: string; kind: TagKind } =>
  ['', '00'].includes(String(state ?? '')) ? { name: '待上传', kind: 'waiting' } : { name: '已上传', kind: 'done' };

/** Why an item takes no photos, by its `ISCANSUBMIT`; any other value lets them in. */
export const itemRefusals: Record<string, string> = {
  '': '此状态不可以上传照片！',
  0: '此状态不可以上传照片！',
  2: '请在上报截止时间内上传照片！',
  3: '已超过可重新上报时间！',
};

/** A photo as the service lists it. */
export interface StoredPhoto {
  IMGID: string;
  /** What it shows: "APPPJYS" the event, "APPFP" an invoice, "APPZW" its check, "APPZMCL" other proof. */
  VTYPE: string;
  DTSTAMP: string;
}
export const activityPicture = ({ IMGID, VTYPE, DTSTAMP }: StoredPhoto, folder = 'MarketActivityImage') =>
  stampedPicture({
    id: IMGID,
    stamp: DTSTAMP,
    folder,
    endurl: '/MarketActivity/DownloadActivityFile',
    before: { businessId: IMGID },
    behind: { vtype: VTYPE },
  });
