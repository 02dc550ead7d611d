import './range.css';
import { computed, type Signal, signal } from '@preact/signals';
import type { ComponentChildren } from 'preact';

interface RangeAsked {
  max: number;
  unit: string;
  /** Runs at every step of a thumb. */
  onMove?: () => void;
}
type Range = ReturnType<typeof suiRange>;

/** Whole numbers from 0 to `max`, chosen with two thumbs that may pass each other. `RangeRow` shows them. */
export function suiRange({ max, unit, onMove }: RangeAsked) {
  /** @outside In whole percent of the track: with a `max` over 100, some numbers can't be chosen. */
  const thumbs = [signal(0), signal(100)] as const;
  const numberAt = (thumb: Signal<number>) => Math.min(Math.floor(thumb.value / (100 / max)), max);
  /** What is chosen: as text, as bounds that are empty where there is none, and as numbers for `set`. */
  const answer = computed(() => {
    const [low, high] = thumbs.map(numberAt).sort((one, other) => one - other) as [number, number];
    const end = high < max ? String(high) : '';
    // With an upper bound the lower one is given too, even if it is 0.
    const begin = low || end ? String(low) : '';
    return { low, high, begin, end, text: textOf(low, high) };
  });
  function textOf(low: number, high: number): string {
    if (high === max) return low ? `${low}${unit}以上` : '不限';
    if (low === high) return `${low}${unit}`;
    return low ? `${low}-${high}${unit}` : `${high}${unit}以下`;
  }
  return {
    max,
    thumbs,
    numberAt,
    answer,
    set(low: number, high: number) {
      [low, high].forEach((value, at) => {
        thumbs[at]!.value = Math.floor(value * (100 / max));
      });
    },
    move(thumb: Signal<number>, to: number) {
      thumb.value = Math.min(Math.max(to, 0), 100);
      onMove?.();
    },
  };
}

interface RangeRowProps {
  label: string;
  range: Range;
  /** Shown in place of the usual text for what is chosen. */
  children?: ComponentChildren;
}
export const RangeRow = ({ label, range, children }: RangeRowProps) => {
  const [left, right] = range.thumbs.map(({ value }) => value).sort((one, other) => one - other) as [number, number];
  return (
    <div class="row row-tall">
      <span class="row-label">{label}</span>
      <output class="sui-range-txt">{children ?? range.answer.value.text}</output>
      <div class="sui-price-range">
        <div class="sui-range-bg" style={{ left: `${left}%`, width: `${right - left}%` }} />
        {range.thumbs.map((thumb, at) => (
          <Thumb key={at} range={range} thumb={thumb} name={`${label}${at ? '二' : '一'}`} />
        ))}
      </div>
    </div>
  );
};

/** @outside A finger that crosses the whole screen moves a thumb along the whole track. */
function Thumb({ range, thumb, name }: { range: Range; thumb: Signal<number>; name: string }) {
  const step = Math.max(Math.round(100 / range.max), 1);
  const drag = ({ currentTarget, pageX: from, pointerId }: PointerEvent) => {
    const hand = currentTarget as HTMLElement;
    const start = thumb.peek();
    hand.setPointerCapture(pointerId);
    hand.onpointermove = ({ pageX }) => range.move(thumb, start + Math.round(((pageX - from) / innerWidth) * 100));
    hand.onpointerup = hand.onpointercancel = () => {
      hand.onpointermove = null;
    };
  };
  return (
    <button
      type="button"
      role="slider"
      class="sui-range-hand"
      aria-label={name}
      aria-valuemin={0}
      aria-valuemax={range.max}
      aria-valuenow={range.numberAt(thumb)}
      style={{ left: `${thumb.value}%` }}
      onPointerDown={drag}
      onKeyDown={({ key }) => {
        if (key === 'ArrowLeft') range.move(thumb, thumb.peek() - step);
        if (key === 'ArrowRight') range.move(thumb, thumb.peek() + step);
      }}
    />
  );
}
