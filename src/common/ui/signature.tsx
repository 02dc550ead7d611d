import './signature.css';
import { type ReadonlySignal, signal } from '@preact/signals';
import { RotateCcw } from 'lucide-preact';
import SignaturePad, { type PointGroup } from 'signature_pad';
import { Icon } from './pieces';

interface Signature {
  /** The handwriting as an SVG picture, in a data URL; empty before the first stroke. */
  picture(): string;
  clear(): void;
  readonly begun: ReadonlySignal<boolean>;
  /** The `ref` of the canvas to write on. */
  readonly area: (canvas: HTMLCanvasElement | null) => (() => void) | undefined;
}

/**
 * A line about as thick as a pen's. The dots of a character are short strokes, which need points close together. The
 * ground is painted, not styled: a browser's night mode darkens only what is styled, and dark ink would not be seen.
 */
const pen = { minWidth: 0.5, maxWidth: 1, minDistance: 3, penColor: '#16202b', backgroundColor: '#f3f5f8' };

/** What somebody writes by hand. It stays when the phone is turned, and while the form that holds it is mended. */
export function makeSignature(): Signature {
  const begun = signal(false);
  let pad: SignaturePad | undefined;
  /** The lines in their original size, which come back when the phone is turned back. */
  let written: PointGroup[] = [];
  return {
    begun,
    picture: () => (pad && written.length ? pad.toDataURL('image/svg+xml') : ''),
    clear() {
      pad?.clear();
      written = [];
      begun.value = false;
    },
    area(canvas) {
      if (!canvas) return;
      const own = new SignaturePad(canvas, pen);
      pad = own;
      own.addEventListener('beginStroke', () => {
        begun.value = true;
      });
      own.addEventListener('endStroke', () => {
        // The library leaves a stroke with two points, such as a short dot, to be drawn later.
        own.redraw();
        written = own.toData();
      });
      const watch = new ResizeObserver(() => {
        const { clientWidth: width, clientHeight: height } = canvas;
        const ratio = Math.max(devicePixelRatio, 1);
        Object.assign(canvas, { width: width * ratio, height: height * ratio });
        canvas.getContext('2d')!.scale(ratio, ratio);
        own.fromData(fitInto(written, width, height));
      });
      watch.observe(canvas);
      return () => {
        watch.disconnect();
        own.off();
      };
    },
  };
}

/** Pixels that stay free along each side. */
const edge = 8;
/** Handwriting moved into an area, and made smaller only when it must be. */
export function fitInto(lines: PointGroup[], width: number, height: number): PointGroup[] {
  const points = lines.flatMap(({ points }) => points);
  const along = (axis: 'x' | 'y', room: number) => {
    const places = points.map((point) => point[axis]);
    const [from, to] = [Math.min(...places), Math.max(...places)];
    return { from, size: to - from, room: room - 2 * edge };
  };
  const [across, down] = [along('x', width), along('y', height)];
  const scale = Math.min(1, across.room / across.size, down.room / down.size);
  const place = (at: number, { from, size, room }: typeof across) => {
    const start = Math.min(Math.max(from, edge), edge + room - size * scale);
    return start + (at - from) * scale;
  };
  return lines.map((line) => ({
    ...line,
    points: line.points.map((point) => ({ ...point, x: place(point.x, across), y: place(point.y, down) })),
  }));
}

export const SignatureArea = ({ of: signature, height }: { of: Signature; height: number }) => (
  <div class="signature" style={{ '--height': `${height}px` }}>
    {/* Without a click of its own, Chromium gives a finger near the edge to the button beside it. */}
    <canvas ref={signature.area} aria-label="签名" onClick={() => {}} />
    {!signature.begun.value && <p>请在此处签名</p>}
    {signature.begun.value && (
      <button type="button" onClick={signature.clear}>
        <Icon icon={RotateCcw} small /> 重签
      </button>
    )}
  </div>
);
