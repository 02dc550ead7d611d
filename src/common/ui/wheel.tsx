import type { Signal } from '@preact/signals';
import { dFormat as two } from '../dates';

/** The height of a number in pixels, as `calendar.css` has it. */
const lineHeight = 44;
/** Numbers from 0 on, to scroll through or to tap. The one in the middle counts. */
export const Wheel = ({ name, size, value }: { name: string; size: number; value: Signal<number> }) => (
  <div
    class="wheel"
    role="listbox"
    aria-label={name}
    ref={(wheel) => wheel?.scrollTo(0, value.peek() * lineHeight)}
    onScroll={({ currentTarget: { scrollTop } }) => {
      value.value = Math.min(Math.max(Math.round(scrollTop / lineHeight), 0), size - 1);
    }}
  >
    {Array.from({ length: size }, (_, number) => (
      <WheelNumber key={number} number={number} value={value} name={name} />
    ))}
  </div>
);
const WheelNumber = ({ number, value, name }: { number: number; value: Signal<number>; name: string }) => (
  <button
    type="button"
    role="option"
    aria-selected={value.value === number}
    onClick={({ currentTarget }) => {
      value.value = number;
      currentTarget.parentElement?.scrollTo(0, number * lineHeight);
    }}
  >
    {two(number)}
    {name}
  </button>
);
