import { readFields } from './certificates';
import type { Line } from './lines';
import { makeReader } from './reader';

const { prepare, read } = makeReader<Line[]>(
  () => new Worker(new URL('./lines.ts', import.meta.url), { type: 'module' }),
);
/** An iPhone runs the reader from iOS 16.4 on. Before, its user types what the certificate says. */
const canRead = 'OffscreenCanvas' in self;
export const prepareReader = () => canRead && prepare();

/** Reads the fields of a certificate on the device; nothing when there is none in the picture. */
export const recognise = async (file: Blob, scanType: string): Promise<Record<string, string> | undefined> =>
  canRead ? readFields(await read(await createImageBitmap(file)), scanType) : undefined;
