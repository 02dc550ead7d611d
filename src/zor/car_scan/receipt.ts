import { fire, openEMPWindow } from '../../common/windows';
import type { JobStatus } from './services';

/** The menu's `vOprtType` says who scans: 1 the maker's staff in a warehouse, anything else a dealer's in an outlet. */
export const isMaker = (vOprtType: unknown) => String(vOprtType) === '1';
export const scannerOf = (vOprtType: unknown) =>
  isMaker(vOprtType) ? 'zor/views/car_in_out_stock/car_in_out_stock' : 'zor/views/car_scan_code/car_scan_code';

/** Starts the scanner again, which was off while the receipt's screens lay above it. */
export const wakeScanner = (vOprtType: unknown) => fire(scannerOf(vOprtType), 'startScan');

/** How far the receipt has come. `isCheckReceivedeptSign` is "0" when the manager will sign later. */
export interface SignatureReport {
  nowStatus: JobStatus;
  isCheckReceivedeptSign?: string;
}
/** A receipt, as its screens hand it on. */
export interface Job {
  nowStatus?: JobStatus;
  vWHjobno: string;
  vOprtType?: unknown;
}
/** Gets the signatures that a receipt still lacks, and reports to `parentPageId`. */
export const openSignatures = (job: Job, parentPageId: string) =>
  openEMPWindow(
    'zor/views/car_scan_code/commonSignature',
    { ...job, showTitle: true, title: '签名', parentPageId, fireEventName: 'getSignatureCallback' },
    { slide: 150 },
  );
