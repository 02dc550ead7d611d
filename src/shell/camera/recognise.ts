import { readFields } from './certificates';
import type { Line } from './lines';

/** The reader takes some memory, so it goes when nothing was read for a while. The browser keeps its files. */
const patience = 120000;
let reader: Worker | undefined;
let idle: ReturnType<typeof setTimeout>;
function dismiss() {
  reader?.terminate();
  reader = undefined;
}

/** Gets the reader ready, which takes a moment: best while the user still aims. */
export function callReader(): Worker {
  clearTimeout(idle);
  idle = setTimeout(dismiss, patience);
  return (reader ??= new Worker(new URL('./lines.ts', import.meta.url), { type: 'module' }));
}

/** Reads the fields of a certificate on the device; nothing when there is none in the picture. */
export async function recognise(file: Blob, scanType: string): Promise<Record<string, string> | undefined> {
  const picture = await createImageBitmap(file);
  const reader = callReader();
  const { port1, port2 } = new MessageChannel();
  const lines = await new Promise<Line[] | undefined>((done, fail) => {
    port1.onmessage = ({ data }) => done(data);
    reader.onerror = fail;
    reader.postMessage({ picture, answer: port2 }, [picture, port2]);
  }).finally(() => port1.close());
  if (lines) return readFields(lines, scanType);
  dismiss();
  throw new Error('reader failed');
}
