import { expect, test } from 'vitest';
import { amrToWav, encodeAmr, isAmr, rate } from './amr';

test('a recording is written as AMR and heard again: its length, its sound and its silence', async () => {
  const hum = (at: number) => (at < rate ? 0.5 * Math.sin((at / rate) * 2 * Math.PI * 440) : 0);
  const amr = await encodeAmr(Float32Array.from({ length: 2 * rate }, (_, at) => hum(at)));
  // After the mark, 32 bytes for each 20 ms, but for the last, which the engine leaves out.
  expect([await isAmr(amr), amr.size]).toEqual([true, 6 + 99 * 32]);
  const wav = await (await amrToWav(amr)).arrayBuffer();
  // The head of a WAV file has 44 bytes; the samples follow.
  const samples = new Int16Array(wav, 44);
  const loudest = (from: number, to: number) => Math.max(...samples.subarray(from * rate, to * rate)) / 32767;
  expect(samples.length / rate).toBeCloseTo(2, 1);
  expect(loudest(0.2, 0.8)).toBeCloseTo(0.5, 1);
  expect(loudest(1.2, 1.8)).toBeLessThan(0.02);
  // A pause as some phones mark it: its noise in 6 bytes, then a byte for each further 20 ms.
  const paused = await amrToWav(new Blob([amr, Uint8Array.of(0x44, 0, 0, 0, 0, 0, 0x7c, 0x7c)]));
  expect(paused.size - wav.byteLength).toBe(3 * 0.02 * rate * 2);
});
