import { cbc } from '@noble/ciphers/aes.js';
import { bytesToHex, utf8ToBytes } from '@noble/ciphers/utils.js';
import { build, outsideAddress } from './build_settings';

/** Encrypts what the outside remote-diagnosis page expects in its address. */
export const getAESstr = (text: string) =>
  bytesToHex(cbc(utf8ToBytes(build.YCZDkey), utf8ToBytes(build.YCZDiv)).encrypt(utf8ToBytes(text)));

/**
 * The remote-diagnosis page for a user, and for one vehicle when its VIN is given.
 * @outside `persionId`, and its milliseconds, which are those of a whole second.
 */
export function remoteDiagnosisUrl(userId: string, vin?: string): string {
  const person = `persionId=${getAESstr(`${userId};${Math.floor(Date.now() / 1000) * 1000}`)}`;
  return `${outsideAddress(build.YCZDurl)}?${vin === undefined ? '' : `vin=${getAESstr(vin)}&`}${person}`;
}
