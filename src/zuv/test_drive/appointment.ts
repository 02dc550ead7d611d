import { type CallOptions, call } from '../../common/requests';
import type { TagKind } from '../../common/ui/pieces';

/** A test drive that a customer has booked. */
export interface Appointment {
  vApptId: string;
  vBILLNO: string;
  /** The day that he booked. */
  dLine: string;
  vFromdName: string;
  vCusName: string;
  vMobile: string;
  vCertificateNo: string;
  vSaleType: string;
  /** "00": not confirmed yet; "10": it will take place; "20": it will not. */
  vExperience: string;
  vReasonDesc: string;
  /** The day proposed instead. */
  dAdvise: string;
  vUpdateOn: string;
}

export const states: Record<string, { name: string; kind: TagKind }> = {
  '00': { name: '待确认', kind: 'waiting' },
  '10': { name: '已确认', kind: 'done' },
  '20': { name: '确认失败', kind: 'wrong' },
};

/** What becomes of it; only a failure has a reason and another day. */
export const saveApptDriveInfo = (
  { vApptId, vUpdateOn }: Appointment,
  { vExperience, vReasonDesc = '', vDadvise = '' }: { vExperience: string; vReasonDesc?: string; vDadvise?: string },
  options: CallOptions,
) => call('/TestDrive/SaveApptDriveInfo', { vApptId, vExperience, vReasonDesc, vDadvise, vUpdateOn }, options);
