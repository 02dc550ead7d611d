import './scanner.css';
import { type ReadonlySignal, signal } from '@preact/signals';
import { Zap } from 'lucide-preact';
import type { OpenScanner } from '../../phone/camera';
import { errorText } from '../log';
import { phone } from '../phone';
import { Failed, Icon, Waiting } from './pieces';

/** A code that is still in front of the camera when the next one is awaited counts again only after this time. */
const sameAgain = 3000;

type State = 'opening' | 'open' | 'failed';
interface Scanner {
  /** Waits for the next code. */
  start(): void;
  /** Takes no codes until `start`. */
  stop(): void;
  readonly state: ReadonlySignal<State>;
  /** Whether it waits for a code. */
  readonly reading: ReadonlySignal<boolean>;
  /** Whether the light is on; null where there is none. */
  readonly light: ReadonlySignal<boolean | null>;
  switchLight(): void;
  /** The `ref` of the element that shows the camera's picture. The camera is on as long as that element is there. */
  readonly area: (element: HTMLElement | null) => (() => void) | undefined;
  retry(): void;
}

/** Reads QR and bar codes inside a screen. After each code it rests until `start`, so that one is worked on at a time. */
export function makeScanner(onCode: (code: string) => unknown): Scanner {
  const state = signal<State>('opening');
  const reading = signal(true);
  const light = signal<boolean | null>(null);
  let scanner: OpenScanner | undefined;
  let place: HTMLElement | null = null;
  let last = '';
  let started = 0;

  const seen = (code: string) => {
    if (!reading.peek()) return;
    if (code === last && Date.now() - started < sameAgain) {
      // The same code again is ignored. The camera rests after each code, so it is told to go on looking: after a
      // moment, as it would find this code again at once.
      setTimeout(() => {
        if (reading.peek()) scanner?.start();
      }, 300);
      return;
    }
    reading.value = false;
    last = code;
    onCode(code);
  };
  async function open() {
    const own = place!;
    state.value = 'opening';
    try {
      const opened = await phone.camera.openScanner(own, seen);
      if (own !== place) return opened.close();
      scanner = opened;
      light.value = opened.torch ? false : null;
      state.value = 'open';
      if (reading.peek()) opened.start();
    } catch (refusal) {
      // The window has closed meanwhile: nobody waits for a camera any more.
      if (!document.defaultView) return;
      state.value = 'failed';
      phone.dialogs.alert(`出现错误啦:\n${errorText(refusal)}`);
    }
  }

  return {
    state,
    reading,
    light,
    retry: open,
    start() {
      started = Date.now();
      reading.value = true;
      scanner?.start();
    },
    stop() {
      reading.value = false;
      scanner?.stop();
    },
    switchLight() {
      const on = !light.peek();
      light.value = on;
      scanner!.torch!(on);
    },
    area(element) {
      if (!element) return;
      place = element;
      open();
      return () => {
        place = null;
        scanner?.close();
        scanner = undefined;
      };
    },
  };
}

interface ScannerViewProps {
  of: Scanner;
  /** @outside Shows a button for the light, which not every screen has. */
  hasLight?: boolean;
}
export const ScannerView = ({ of: scanner, hasLight }: ScannerViewProps) => {
  const { state, reading, light } = scanner;
  return (
    <div class={`scanner ${state.value === 'open' && reading.value ? 'is-reading' : ''}`}>
      <div class="scanner-sight" ref={scanner.area} />
      {state.value === 'open' && <i class="scanner-frame" />}
      {state.value === 'opening' && <Waiting>正在打开相机...</Waiting>}
      {state.value === 'failed' && <Failed onRetry={scanner.retry}>相机没有打开</Failed>}
      {hasLight && light.value !== null && (
        <button
          type="button"
          class="icon-button"
          aria-label="闪光灯"
          aria-pressed={light.value}
          onClick={scanner.switchLight}
        >
          <Icon icon={Zap} />
        </button>
      )}
    </div>
  );
};
