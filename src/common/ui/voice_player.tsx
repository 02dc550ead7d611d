import './voice.css';
import { signal } from '@preact/signals';
import { Square } from 'lucide-preact';
import type { Playing } from '../../phone/sound';
import { dFormat } from '../dates';
import { errorText } from '../log';
import { phone } from '../phone';
import { openLayer } from './layers';
import { IconButton } from './pieces';

/** Seconds as hours, minutes and seconds. */
export const timeToStr = (seconds: number) =>
  Number.isFinite(seconds)
    ? [seconds / 3600, (seconds / 60) % 60, seconds % 60].map((part) => dFormat(Math.floor(part))).join(':')
    : '--:--:--';

interface Heard {
  source: string;
  position: number;
  duration: number;
  /** The sound has ended: the bar fills up quickly. */
  over?: boolean;
}
const heard = signal<Heard | null>(null);
export const isHeard = (source: string) => heard.value?.source === source;
let stop = () => {};
export const stopPlay = () => stop();

/** Milliseconds between two moves of the bar, each of which takes as long in `voice.css`. */
const tick = 1000;
/** How long the full bar stays at the end, in milliseconds. */
const lastLook = 500;

/** Plays a voice note, a file or an address, with a bar at the bottom of the screen. Back and the next one end it. */
export async function startPlay(source: string): Promise<void> {
  stop();
  let playing: Playing | undefined;
  let timer: ReturnType<typeof setInterval>;
  let open = true;
  const end = () => {
    if (!open) return;
    open = false;
    clearInterval(timer);
    playing?.stop();
    heard.value = null;
    close();
  };
  stop = end;
  heard.value = { source, position: 0, duration: Number.NaN };
  const close = openLayer(() => <Player />, end);
  try {
    playing = await phone.sound.play(source);
    if (!open) return playing.stop();
    const look = () => {
      heard.value = { source, position: playing!.position, duration: playing!.duration };
    };
    look();
    timer = setInterval(look, tick);
    await playing.ended;
    if (!open) return;
    clearInterval(timer);
    heard.value = { source, position: playing.duration, duration: playing.duration, over: true };
    setTimeout(end, lastLook);
  } catch (error) {
    if (!open) return;
    await phone.dialogs.alert(`播放音频文件"${source}"失败：${errorText(error)}`);
    end();
  }
}

function Player() {
  if (!heard.value) return null;
  const { position, duration, over } = heard.value;
  return (
    <section class="player" aria-label="正在播放">
      <p>
        {timeToStr(position)}/{timeToStr(duration)}
      </p>
      <div class="player-track">
        <i class={over ? 'is-over' : ''} style={{ width: `${duration > 0 ? (100 * position) / duration : 0}%` }} />
      </div>
      <IconButton icon={Square} label="停止播放" onTap={stopPlay} />
    </section>
  );
}
