import './photo_preview.css';
import { useSignal } from '@preact/signals';
import { X } from 'lucide-preact';
import { useRef } from 'preact/hooks';
import type { Picture } from '../picture_cache';
import { openLayer } from './layers';
import { IconButton } from './pieces';
import { StoredPicture } from './stored_picture';
import { keepInside, wholePicture, zoomAt } from './zoom';

export interface Slide {
  picture: Picture;
  /** The thumbnail that the screen has already. It is shown until the full picture has come. */
  small?: Picture;
  caption?: string;
}

/**
 * Shows pictures on the whole screen, one at a time: swipe to the next, pinch or tap twice to look closer, tap once or
 * go back to close. A picture is fetched when it is reached. `first` may be -1, as a photo can leave its list between
 * the tap and the preview: then the first picture is shown.
 */
export function previewPhotos(slides: Slide[], first = 0): void {
  const close = openLayer(
    () => <Preview slides={slides} first={Math.max(first, 0)} onClose={() => close()} />,
    () => close(),
  );
}

interface Point {
  x: number;
  y: number;
}
const middleOf = (points: Point[]): Point => ({
  x: points.reduce((sum, { x }) => sum + x, 0) / points.length,
  y: points.reduce((sum, { y }) => sum + y, 0) / points.length,
});
const spread = ([one, other]: Point[]) => (one && other ? Math.hypot(one.x - other.x, one.y - other.y) : 0);
/** A finger that moved less has tapped. */
const slack = 8;
const doubleTapTime = 280;
const closeUp = 2.5;

interface Hand {
  /** When the preview was opened. Who opens it by a double tap doesn't close it by the second of the two taps. */
  since: number;
  fingers: Map<number, Point>;
  start: Point;
  moved: boolean;
  /** This tap may become the second half of a double tap. */
  second: boolean;
  closing?: ReturnType<typeof setTimeout>;
}

function Preview({ slides, first, onClose }: { slides: Slide[]; first: number; onClose: () => void }) {
  const index = useSignal(first);
  const view = useSignal(wholePicture);
  /** How far the row of slides is pulled aside. */
  const pull = useSignal(0);
  const held = useSignal(false);
  const box = useRef<HTMLDivElement>(null);
  const hand = useRef<Hand>({
    since: performance.now(),
    fingers: new Map(),
    start: { x: 0, y: 0 },
    moved: false,
    second: false,
  }).current;

  const screen = () => ({ width: box.current!.clientWidth, height: box.current!.clientHeight });
  const comeToRest = () => {
    // Where there is a thumbnail, the full picture follows it.
    const image = box.current!.querySelector<HTMLImageElement>('.is-current .picture:last-child img');
    const size = { width: image?.naturalWidth ?? 0, height: image?.naturalHeight ?? 0 };
    view.value = view.value.scale > 1 ? keepInside(view.value, size, screen()) : wholePicture;
  };
  const turn = (step: number) => {
    const next = index.value + step;
    if (!slides[next]) return;
    index.value = next;
    view.value = wholePicture;
  };

  const pointOf = (event: PointerEvent): Point => {
    const { width, height } = screen();
    return { x: event.clientX - width / 2, y: event.clientY - height / 2 };
  };
  const down = (event: PointerEvent) => {
    if (performance.now() - hand.since < doubleTapTime) return;
    if ((event.target as Element).closest('button, .picture-failed')) return;
    box.current!.setPointerCapture(event.pointerId);
    if (hand.fingers.size === 0) {
      clearTimeout(hand.closing);
      Object.assign(hand, { start: pointOf(event), moved: false, second: !!hand.closing, closing: undefined });
    } else hand.moved = true;
    hand.fingers.set(event.pointerId, pointOf(event));
    held.value = true;
  };
  const move = (event: PointerEvent) => {
    if (!hand.fingers.has(event.pointerId)) return;
    const before = [...hand.fingers.values()];
    hand.fingers.set(event.pointerId, pointOf(event));
    const now = [...hand.fingers.values()];
    const [from, to] = [middleOf(before), middleOf(now)];
    hand.moved ||= spread([hand.start, to]) > slack;
    if (!hand.moved) return;
    if (now.length === 1 && view.value.scale === 1) {
      // Beyond the first and the last picture there is nothing to show, so the row follows the finger only a little.
      const past = (pull.value > 0 && index.value === 0) || (pull.value < 0 && index.value === slides.length - 1);
      pull.value += (to.x - from.x) * (past ? 0.3 : 1);
      return;
    }
    const { scale, x, y } = view.value;
    const dragged = { scale, x: x + to.x - from.x, y: y + to.y - from.y };
    view.value = now.length > 1 ? zoomAt(dragged, scale * (spread(now) / (spread(before) || 1)), to) : dragged;
  };
  const up = (event: PointerEvent) => {
    if (!hand.fingers.delete(event.pointerId) || hand.fingers.size) return;
    held.value = false;
    if (Math.abs(pull.value) > screen().width / 6) turn(pull.value < 0 ? 1 : -1);
    pull.value = 0;
    if (!hand.moved && event.type === 'pointerup') {
      if (!hand.second) hand.closing = setTimeout(onClose, doubleTapTime);
      else view.value = view.value.scale > 1 ? wholePicture : zoomAt(view.value, closeUp, pointOf(event));
    }
    comeToRest();
  };

  const { scale, x, y } = view.value;
  return (
    <div
      class={`preview ${held.value ? 'is-held' : ''}`}
      role="dialog"
      aria-modal="true"
      aria-label="查看图片"
      ref={box}
      onPointerDown={down}
      onPointerMove={move}
      onPointerUp={up}
      onPointerCancel={up}
    >
      <header class="preview-head">
        <IconButton icon={X} label="关闭" onTap={onClose} />
        <p>{slides[index.value]?.caption}</p>
        <span>
          {index.value + 1}/{slides.length}
        </span>
      </header>
      <div class="preview-track" style={{ transform: `translateX(calc(${-100 * index.value}% + ${pull.value}px))` }}>
        {slides.map(({ picture, small, caption = '' }, at) => {
          if (Math.abs(at - index.value) > 1) return null;
          const current = at === index.value;
          return (
            <div
              key={at}
              class={`preview-slide ${current ? 'is-current' : ''}`}
              style={{
                left: `${at * 100}%`,
                transform: current ? `translate(${x}px, ${y}px) scale(${scale})` : undefined,
              }}
            >
              {small && <StoredPicture picture={small} alt="" />}
              {(current || !small) && <StoredPicture picture={picture} alt={caption || `图片${at + 1}`} />}
            </div>
          );
        })}
      </div>
    </div>
  );
}
