import { inPlace, openEMPWindow } from '../../common/windows';
import type { Warehouse } from '../services';
import { isMaker } from './receipt';

/** The place that somebody is about to scan for. A dealer's outlet has no warehouse. */
export interface ScanPlace {
  vStorageID: string;
  storageName: string;
  storageCode: string;
  vPropertywh: string;
}
/** Makes a warehouse the place to scan for. */
export const placeOf = ({ WHID = '', WHNAME = '', WHCODE = '', VPROPERTYWH = '' }: Warehouse): ScanPlace => ({
  vStorageID: WHID,
  storageName: WHNAME,
  storageCode: WHCODE,
  vPropertywh: VPROPERTYWH,
});
export const noPlace = { vStorageID: '', storageName: '', storageCode: '', vPropertywh: '' };

/** What a scanner is opened with: who scans, and for which place. */
export interface Scanning extends ScanPlace {
  vOprtType?: unknown;
}
/** Opens the scanner in place of this window. */
export function goToScanner({ vOprtType, vStorageID, storageName, storageCode, vPropertywh }: Scanning) {
  return isMaker(vOprtType)
    ? openEMPWindow(
        'zor/views/car_in_out_stock/car_in_out_stock',
        { vOprtType, vStorageID, storageName, storageCode, vPropertywh },
        inPlace,
      )
    : openEMPWindow('zor/views/car_scan_code/car_scan_code', { vOprtType }, inPlace);
}
