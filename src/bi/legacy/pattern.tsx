import './pattern.css';
import { signal } from '@preact/signals';
import { phone } from '../../common/phone';
import { patternText } from './credentials';

/** Three by three points, 100 apart. */
const places = Array.from({ length: 9 }, (_, at) => ({ x: 50 + (at % 3) * 100, y: 50 + Math.floor(at / 3) * 100 }));
/** How near a finger has to come to the middle of a point. */
const reach = 34;
type Place = (typeof places)[number];

const Points = ({ drawn }: { drawn: readonly number[] }) => (
  <>
    <polyline points={drawn.map((at) => `${places[at]!.x},${places[at]!.y}`).join(' ')} />
    {places.map(({ x, y }, at) => (
      <g key={at} class={drawn.includes(at) ? 'is-drawn' : ''}>
        <circle cx={x} cy={y} r={30} />
        <circle cx={x} cy={y} r={9} />
      </g>
    ))}
  </>
);

/** A pad for drawing a gesture. A finished one stays visible, and no other can be drawn, until `onDrawn` is done. */
export function patternPad(onDrawn: (points: number[]) => unknown) {
  const drawn = signal<number[]>([]);
  let finger: number | undefined;
  let from: Place;
  let closed = false;

  const placeOf = ({ currentTarget, clientX, clientY }: PointerEvent): Place => {
    const { left, top, width, height } = (currentTarget as Element).getBoundingClientRect();
    return { x: ((clientX - left) * 300) / width, y: ((clientY - top) * 300) / height };
  };
  /** A quick finger reports few places; it touches all that lies between them. */
  function follow(to: Place) {
    const steps = Math.max(1, Math.ceil(Math.hypot(to.x - from.x, to.y - from.y) / 10));
    for (let step = 1; step <= steps; step++) {
      const [x, y] = [from.x + ((to.x - from.x) * step) / steps, from.y + ((to.y - from.y) * step) / steps];
      const at = places.findIndex((place) => Math.hypot(place.x - x, place.y - y) < reach);
      if (at >= 0 && !drawn.peek().includes(at)) drawn.value = [...drawn.peek(), at];
    }
    from = to;
  }
  async function end({ pointerId, type }: PointerEvent) {
    if (pointerId !== finger) return;
    finger = undefined;
    // The phone has interrupted the finger: what it drew is no finished gesture.
    if (type === 'pointercancel') drawn.value = [];
    if (!drawn.peek().length) return;
    closed = true;
    try {
      await onDrawn(drawn.peek());
    } finally {
      drawn.value = [];
      closed = false;
    }
  }
  return () => (
    <svg
      class="pattern"
      viewBox="0 0 300 300"
      role="img"
      aria-label="手势"
      onPointerDown={(event) => {
        if (closed || finger !== undefined) return;
        finger = event.pointerId;
        event.currentTarget.setPointerCapture(finger);
        from = placeOf(event);
        follow(from);
      }}
      onPointerMove={(event) => event.pointerId === finger && follow(placeOf(event))}
      onPointerUp={end}
      onPointerCancel={end}
    >
      <Points drawn={drawn.value} />
    </svg>
  );
}

/** A new gesture is drawn until one is like the first. */
export function drawTwice(send: (pattern: string) => unknown) {
  const first = signal<number[]>([]);
  const Pad = patternPad((points) => {
    if (!first.peek().length) first.value = points;
    else if (first.peek().join() === points.join()) return send(patternText(points));
    else phone.dialogs.toast('两次密码不一致');
  });
  return () => (
    <section class="card by-hand">
      <svg class="pattern pattern-small" viewBox="0 0 300 300" aria-hidden="true">
        <Points drawn={first.value} />
      </svg>
      <p role="status">{first.value.length ? '再绘一次以确认' : '绘制解锁图案'}</p>
      <Pad />
    </section>
  );
}
