import { format } from '../../common/dates';
import type { Answer } from '../../common/requests';
import type { Told } from '../../common/services';
import { queryText } from '../../common/settings';
import { findIn, settle } from '../../common/ui/submit_old';
import { crmSettings } from '../crm_app_settings';
import { type SentPicture, type StoredPhoto, sendPicture } from '../pictures';
import { askService, type Many } from '../service';
import type { BillState } from './bill';

/** A photo that the service has of a bill. */
interface StoredBillPhoto extends StoredPhoto {
  /** The code of its class, or of its item in a service activity. */
  vPicType: string;
  vPicName: string;
}
export type PhotoRecord = Told<StoredBillPhoto>;
export interface StoredBillPhotos extends Many<StoredBillPhoto> {
  vData: { vStatus: BillState };
}

/** A moment to the millisecond. It ends a photo's name, and tells it from all others of its bill. */
export const stampOf = (at: Date) => format(at, 'yyMMddhhmmss') + at.getMilliseconds();
export const withStamp = <P extends { vPicName?: string }>(photos: readonly P[] | undefined, stamp: string) =>
  photos?.find(({ vPicName }) => vPicName?.replace(/\.jpg$/i, '').endsWith(stamp));

interface Sending {
  /** Its file. */
  path: string;
  /** Somebody else still wants the file where it is; otherwise it moves into the picture cache. */
  copy?: boolean;
  stamp: string;
  /** The service may have it from an earlier try. */
  tried?: boolean;
  /** What the address says of it, before and after the module's own keys. */
  keys: { vPicName: string; vPicType: string; vBillNo: string; [key: string]: unknown };
  more: Record<string, unknown>;
}

/** Sends a photo to its bill, once: when an answer is lost, the bill's own list tells whether the photo is there. */
export async function sendPhoto({ path, copy, stamp, tried, keys, more }: Sending): Promise<Answer<SentPicture>> {
  const query = queryText(keys) + crmSettings.getSystemParas() + queryText(more);
  /** What went wrong with the photo, not with the question after it. */
  let text = '';
  const answer = await settle<SentPicture>(
    {
      async post() {
        const sent = await sendPicture(path, `/BillTest/RepairBillUploadPic?${query.slice(1)}`, copy);
        if (!sent.ok) text = sent.text;
        return sent;
      },
      look: (quiet) =>
        findIn(askService('/BillTest/RepairBillQueryPic', { vBillNo: keys.vBillNo }, quiet), ({ vDataList }) => {
          const found = withStamp(vDataList, stamp);
          return found && { id: found.nPicId ?? '' };
        }),
    },
    tried,
  );
  return answer.ok || !text ? answer : { ...answer, text };
}
