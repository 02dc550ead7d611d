import { type ServicePicture, updateStamp } from '../common/picture_cache';
import { zorSettings } from './zor_app_settings';

interface Stored {
  id: string | number;
  /** When the service stored it. */
  stamp: string;
  /** The folder of the picture cache, and where the picture comes from. */
  folder: string;
  endurl: string;
  /** @outside What else the service is told, before and behind the id and the stamp: the order is fixed. */
  before?: object;
  behind?: object;
}
/** A picture of the field-sales service. It stays on the phone until it gets another stamp. */
export function stampedPicture({ id, stamp, folder, endurl, before, behind }: Stored): ServicePicture {
  const updateOn = updateStamp(stamp);
  return {
    id,
    subDir: `${zorSettings.SystemCode}/${folder}`,
    picName: `${id}_${updateOn}`,
    picType: 'jpg',
    inParams: { ...before, imgId: id, updateOn, ...behind },
    endurl,
  };
}
