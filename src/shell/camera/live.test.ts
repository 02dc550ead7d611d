import { expect, test, vi } from 'vitest';
import { openLive } from './live';

const makeStream = () => {
  const track = { readyState: 'live', stop: () => Object.assign(track, { readyState: 'ended' }) };
  return { getTracks: () => [track], getVideoTracks: () => [track] };
};
/** Brings the app into sight again, and waits until what this starts has run. */
const comeBack = async () => {
  document.dispatchEvent(new Event('visibilitychange'));
  await new Promise((go) => setTimeout(go));
};

test('a camera that a call has taken away is asked for again, until it is closed', async () => {
  const getUserMedia = vi.fn(async () => makeStream());
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia, enumerateDevices: async () => [] } });
  const video = { play: vi.fn(async () => {}), srcObject: null as ReturnType<typeof makeStream> | null };
  const { close } = await openLive(video as unknown as HTMLVideoElement);
  await comeBack();
  expect([getUserMedia.mock.calls.length, video.play.mock.calls.length]).toEqual([1, 2]);
  video.srcObject!.getTracks()[0]!.stop();
  await comeBack();
  expect(getUserMedia).toHaveBeenCalledTimes(2);
  const [track] = video.srcObject!.getTracks();
  close();
  await comeBack();
  expect([getUserMedia.mock.calls.length, track!.readyState]).toEqual([2, 'ended']);
});
