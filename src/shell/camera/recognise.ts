import { readFields } from './certificates';
import type { Line } from './lines';

/** Reads certificates on the device. It takes some memory until it is closed; the browser keeps its files. */
export function makeRecogniser() {
  let reader: Worker | undefined;
  const close = () => {
    reader?.terminate();
    reader = undefined;
  };
  const linesOf = async (picture: ImageBitmap) => {
    const worker = (reader ??= new Worker(new URL('./lines.ts', import.meta.url), { type: 'module' }));
    const answer = new Promise<Line[] | string>((done, fail) => {
      worker.onmessage = ({ data }) => done(data);
      worker.onerror = fail;
    });
    worker.postMessage(picture, [picture]);
    return answer;
  };
  return {
    close,
    /** The fields of a certificate; nothing when there is none in the picture. */
    async recognise(picture: Blob, scanType: string): Promise<Record<string, string> | undefined> {
      const lines = await linesOf(await createImageBitmap(picture)).catch(String);
      if (typeof lines !== 'string') return readFields(lines, scanType);
      close();
      throw new Error(lines);
    },
  };
}
