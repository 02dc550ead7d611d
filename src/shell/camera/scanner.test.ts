import { expect, test, vi } from 'vitest';
import { openScanner } from './scanner';

const close = vi.fn();
vi.mock('./codes', () => ({ prepareCodeReader: () => {} }));
vi.mock('./live', () => ({
  newVideo: () => document.createElement('video'),
  // In a page that has gone, a picture never starts.
  openLive: (video: HTMLVideoElement) => (video.parentNode ? new Promise(() => {}) : Promise.resolve({ close })),
}));

test('who leaves before the camera has opened leaves no camera on', async () => {
  const gone = { defaultView: null };
  await openScanner(Object.defineProperty(document.createElement('div'), 'ownerDocument', { value: gone }), () => {});
  expect(close).toHaveBeenCalledOnce();
});
