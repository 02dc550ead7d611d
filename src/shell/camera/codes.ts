import type { Code } from './code_reader';
import { type Drawn, sizeOf } from './pictures';
import { makeReader } from './reader';

const { prepare, read } = makeReader<Code[]>(
  () => new Worker(new URL('./code_reader.ts', import.meta.url), { type: 'module' }),
);
export const prepareCodeReader = prepare;
const context = document.createElement('canvas').getContext('2d', { willReadFrequently: true })!;

/** What the QR or bar code in a picture says. Its middle lies at most `reach` pixels from that of the picture. */
export async function readCode(source: Drawn, reach = Number.POSITIVE_INFINITY): Promise<string | undefined> {
  const [width, height] = sizeOf(source);
  Object.assign(context.canvas, { width, height });
  context.drawImage(source, 0, 0);
  const picture = context.getImageData(0, 0, width, height);
  // Frees the canvas's memory, which is a lot after a large photo.
  context.canvas.width = 0;
  return (await read(picture)).find(({ text, offCentre }) => text && offCentre < reach)?.text;
}
