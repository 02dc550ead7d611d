import { expect, test, vi } from 'vitest';
import { dialogs } from '../dialogs';
import { openScanner } from './scanner';

const close = vi.fn();
let asked = Promise.resolve();
vi.mock('./codes', () => ({ prepareCodeReader: () => {} }));
vi.mock('./live', () => ({
  newVideo: () => document.createElement('video'),
  // In a page that has gone, a picture never starts.
  openLive: (video: HTMLVideoElement) => (video.parentNode ? new Promise(() => {}) : asked.then(() => ({ close }))),
}));

test('who leaves before the camera has opened leaves no camera on', async () => {
  const gone = { defaultView: null };
  await openScanner(Object.defineProperty(document.createElement('div'), 'ownerDocument', { value: gone }), () => {});
  expect(close).toHaveBeenCalledOnce();
});

test('whose browser gives no answer for long reads what helps; a late one counts', async () => {
  vi.useFakeTimers();
  const told = vi.spyOn(dialogs, 'toast').mockReturnValue();
  asked = new Promise((answer) => setTimeout(answer, 20000));
  const scanner = openScanner(document.createElement('div'), () => {});
  await vi.advanceTimersByTimeAsync(9000);
  expect(told).toHaveBeenCalledWith(expect.stringContaining('允许使用相机'));
  await vi.advanceTimersByTimeAsync(20000);
  expect(await scanner).toHaveProperty('start');
});
