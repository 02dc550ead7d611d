import type { Files } from '../../phone/phone';
import type { Playing, Sound } from '../../phone/sound';
import { whenGone } from '../gone';
import { amrToWav, encodeAmr, isAmr, loadAmr } from './amr';
import { listen } from './microphone';

/** Records and plays for one window; both end when its page goes. */
export const soundOf = (window: Window, files: Files): Sound => ({
  async record(folder) {
    await loadAmr();
    const { heard, stop } = await listen();
    whenGone(window, stop);
    const file = heard.then(async (samples) => {
      const path = `${folder.replace(/\/+$/, '')}/${Date.now()}.amr`;
      await files.write(path, await encodeAmr(samples));
      return path;
    });
    return { file, stop };
  },
  async play(source) {
    const audio = new Audio();
    // WebKit lets a page sound only by a tap, which is long over when the file has been read: it counts for this player.
    audio.load();
    const file = /^https?:/.test(source) ? await (await fetch(source)).blob() : await files.read(source);
    if (!file) throw { kind: 'missing', message: '文件不存在' };
    const playing = await start(audio, (await isAmr(file)) ? await amrToWav(file) : file);
    whenGone(window, playing.stop);
    return playing;
  },
});

async function start(audio: HTMLAudioElement, file: Blob): Promise<Playing> {
  const address = URL.createObjectURL(file);
  audio.src = address;
  let stop = () => {};
  const ended = new Promise<void>((done) => {
    stop = () => {
      audio.pause();
      URL.revokeObjectURL(address);
      done();
    };
  });
  audio.onended = stop;
  try {
    await audio.play();
  } catch (error) {
    stop();
    throw error;
  }
  return {
    ended,
    stop,
    get duration() {
      return audio.duration;
    },
    get position() {
      return audio.currentTime;
    },
  };
}
