import { uploadImage } from '../../common/capture';
import { format } from '../../common/dates';
import { localCachePicDir } from '../../common/picture_cache';
import type { Reply } from '../../common/requests';
import { queryText } from '../../common/settings';
import { crmSettings } from '../crm_app_settings';
import type { StoredPhoto } from '../pictures';
import { askService, quietly } from '../service';
import type { BillState } from './bill';

/** A photo that the service has of a bill. */
export interface PhotoRecord extends StoredPhoto {
  /** The code of its class, or of its item in a service activity. */
  vPicType: string;
  vPicName?: string;
}
/** The reply of "RepairBillQueryPic". */
export interface BillPhotos {
  vData?: { vStatus: BillState };
  vDataList?: PhotoRecord[] | null;
}

/** A moment to the millisecond. It ends a photo's name, and tells it from all others of its bill. */
export const stampOf = (at: Date) => format(at, 'yyMMddhhmmss') + at.getMilliseconds();
export const withStamp = <P extends { vPicName?: string }>(photos: readonly P[] | null | undefined, stamp: string) =>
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
/** `file` is its place in the picture cache. */
export type Sent = { ok: true; id: string; file?: string } | { ok: false; text: string };

/** Sends a photo to its bill, once: when an answer is lost, the bill's own list tells whether the photo is there. */
export async function sendPhoto({ path, copy, stamp, tried, keys, more }: Sending): Promise<Sent> {
  const known = tried && (await findPhoto(keys.vBillNo, stamp));
  if (known) return known;
  const query = queryText(keys) + crmSettings.getSystemParas() + queryText(more);
  const sent = await sendPicture(path, `/BillTest/RepairBillUploadPic?${query.slice(1)}`, copy);
  return sent.ok ? sent : ((await findPhoto(keys.vBillNo, stamp)) ?? sent);
}

/** Sends a picture's file, which then lies in the picture cache. All that the service is told of it stands in the address. */
export async function sendPicture(path: string, address: string, copy = false): Promise<Sent> {
  const folder = localCachePicDir + crmSettings.REZUCachePicDir;
  const [filed, told, reply] = await new Promise<[boolean, string, Reply]>((end) =>
    uploadImage(copy ? '1' : '0', path, folder, address, (...answer) => end(answer)),
  );
  // Something is told of the file only when the service has the photo.
  if (told) return { ok: true, id: String(reply.vData.nPicId), file: filed ? told : undefined };
  return { ok: false, text: String(reply.vErrMsg ?? '') };
}

async function findPhoto(vBillNo: string, stamp: string): Promise<Sent | undefined> {
  const options = { ...quietly, timeout: 15000 };
  const answer = await askService<BillPhotos>('/BillTest/RepairBillQueryPic', { vBillNo }, options);
  const found = answer.ok && withStamp(answer.reply.vDataList, stamp);
  return found ? { ok: true, id: String(found.nPicId) } : undefined;
}
