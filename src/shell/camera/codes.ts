import { type Drawn, sizeOf } from './pictures';
import { makeReader } from './reader';

const { read } = makeReader<string[]>(
  () => new Worker(new URL('./code_reader.ts', import.meta.url), { type: 'module' }),
);
const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;

/** What the QR or bar code in a picture says. */
export async function readCode(source: Drawn): Promise<string | undefined> {
  const [width = 0, height = 0] = sizeOf(source);
  Object.assign(context.canvas, { width, height });
  context.drawImage(source, 0, 0);
  return (await read(context.getImageData(0, 0, width, height))).find(Boolean);
}
